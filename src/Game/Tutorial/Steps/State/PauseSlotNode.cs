namespace Velmora.Game;

/// <summary>Freezes the reels as they turn, or lets them go on.</summary>
public sealed class PauseSlotNode : ActionNode
{
    public bool NeedToPauseSlot { get; set; }

    protected override void Start()
    {
        Settings.NeedToPauseSlot = NeedToPauseSlot;
        Finish();
    }
}
