namespace Velmora.Game;

/// <summary>Waits until the player has struck, or is no longer there.</summary>
public sealed class WaitAttackFinishedNode : ActionNode
{
    public override bool LeavesFree => true;

    protected override void Start() =>
        AwaitPlayer(() => Windows is not { currentState: WindowsManager.States.Attack, attakView.isAttackFinished: false }, Finish);
}
