namespace Velmora.Game;

/// <summary>Says which of the tutorial's spins comes next.</summary>
public sealed class SpinNumberNode : ActionNode
{
    public int SpinNumber { get; set; }

    protected override void Start()
    {
        Settings.CurrentSpinNumber = SpinNumber;
        Finish();
    }
}
