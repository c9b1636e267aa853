namespace Velmora.Game;

/// <summary>Lets go of the bet, or holds it.</summary>
public sealed class CanClickComboButtonNode : ActionNode
{
    public bool canClick { get; set; }

    protected override void Start()
    {
        Windows.slotsWindow?.comboBtn?.SetCanClickInFUE(canClick);
        Finish();
    }
}
