namespace Velmora.Game;

/// <summary>Holds the machine: no press spins it.</summary>
public sealed class DisableAutospinNode : ActionNode
{
    public bool BlockAutospin { get; set; }

    protected override void Start()
    {
        Windows.slotsWindow?.slotMachine.SetSpinInFUE(BlockAutospin);
        Finish();
    }
}
