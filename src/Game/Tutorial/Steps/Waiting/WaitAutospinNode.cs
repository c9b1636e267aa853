/*
 * Unlocks autospin on the spin button for the length of the step, and lifts and lights the button
 * until autospin runs.
 */
namespace Velmora.Game;

/// <summary>Waits until the player holds the big button and the machine spins by itself.</summary>
public sealed class WaitAutospinNode : ActionNode
{
    private TutorialElement? _element;

    protected override void Start()
    {
        if (Windows.slotsWindow?.spinButton is not { } button)
        {
            GiveUp("there is no machine");
            return;
        }

        button.SetCanAutospinInFUE(true);
        button.ShowHoldForAutoSpinText(state: true, showForced: true);
        _element = button._spinButtonTutorialElement;
        _element?.SetAhead(true);
        _element?.EnableHighlightElement(true);
        // Too few spins for comboButton also ends the wait.
        AwaitPlayer(() => Tutorial.gm.isAutoSpin || Account.spins < Account.comboButton, Finish);
    }

    protected override void Release()
    {
        // The button is looked up anew, while the element is the one that Start kept.
        Windows.slotsWindow?.spinButton?.SetCanAutospinInFUE(false);
        _element?.SetAhead(false);
        _element?.EnableHighlightElement(false);
    }
}
