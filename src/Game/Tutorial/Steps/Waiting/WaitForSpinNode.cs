namespace Velmora.Game;

/// <summary>Waits until so many spins are over, or the player has none left.</summary>
public sealed class WaitForSpinNode : ActionNode
{
    /// <summary>Seconds of rest after which the player is asked to press: more spins are wanted, or the answer to one was lost.</summary>
    private const double Patience = 2.5;

    public int SpinsCount { get; set; } = 1;

    protected override void Start()
    {
        if (Settings.SkipWaitForSpinAfterCheckpoint || Windows.slotsWindow is not { spinButton: { } button, slotMachine: { } machine })
        {
            Settings.SkipWaitForSpinAfterCheckpoint = false;
            Finish();
            return;
        }

        var (before, turned) = (machine.FUESpinsCounter, Tutorial.Clock.Now);
        AwaitPlayer(
            () =>
            {
                // Who has made the machine spin by itself may stop it.
                button.SetCanAutospinInFUE(Tutorial.gm.isAutoSpin);
                turned = machine.isSpinClicked ? Tutorial.Clock.Now : turned;
                if (Tutorial.Clock.Now > turned + Patience && button._spinButtonTutorialElement is { IsTutorial: false } element)
                {
                    element.SetAhead(true);
                    element.EnableFUE(clickWithoutAction: false, Elements.HidePointer);
                    Elements.Point(button.Object, element.PositionForPointer, PointerPositions.Horizontal);
                }

                return machine.FUESpinsCounter >= before + SpinsCount || (Account.spins < Account.comboButton && !machine.isSpinClicked);
            },
            Finish);
    }

    protected override void Release()
    {
        if (Windows.slotsWindow is { } slots)
        {
            slots.spinButton?.SetCanAutospinInFUE(false);
            slots.spinButton?._spinButtonTutorialElement?.SetAhead(false);
            slots.spinButton?._spinButtonTutorialElement?.ResetElement();
        }
    }
}
