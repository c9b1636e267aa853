namespace Velmora.Game;

/// <summary>Waits for a moment on the way to a raid that has time for a word.</summary>
public sealed class RaidTransitionActionNode : ActionNode
{
    /// <summary>Its beginning; else when the bags lie there.</summary>
    public bool isFirstPartOfTransition { get; set; }

    protected override void Start() =>
        AwaitWay(WindowsManager.States.Raid, isFirstPartOfTransition ? Windows.RaidTransition!.SetFUEAction : Windows.raidView!.SetFUEAction, () => Windows.raidView!.Bags.Any(bag => bag.Enabled));

    protected override void Release()
    {
        Windows.RaidTransition?.SetFUEAction(null);
        Windows.raidView?.SetFUEAction(null);
    }
}
