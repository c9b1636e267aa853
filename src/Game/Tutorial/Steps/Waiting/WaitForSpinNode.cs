namespace Velmora.Game;

/// <summary>Waits until so many spins are over, or the player has none left.</summary>
public sealed class WaitForSpinNode : ActionNode
{
    public int SpinsCount { get; set; } = 1;

    protected override void Start()
    {
        if (Settings.SkipWaitForSpinAfterCheckpoint || Windows.slotsWindow?.slotMachine is not { } machine)
        {
            Settings.SkipWaitForSpinAfterCheckpoint = false;
            Finish();
            return;
        }

        machine.FUESpinsCounter = 0;
        AwaitPlayer(() => machine.FUESpinsCounter >= SpinsCount || (Account.spins < Account.comboButton && !machine.isSpinClicked), Finish);
    }

    protected override void Release() => Windows.slotsWindow?.slotMachine.FUESpinsCounter = 0;
}
