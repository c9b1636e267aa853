namespace Velmora.Game;

/// <summary>Waits for the next moment on the way to an attack that has time for a word: its beginning, then its end.</summary>
public sealed class AttackTransitionActionNode : ActionNode
{
    protected override void Start() => AwaitWay(WindowsManager.States.Attack, Windows.AttackTransition!.SetFUEAction, () => Windows.attakView!.CanAttack);

    protected override void Release() => Windows.AttackTransition?.SetFUEAction(null);
}
