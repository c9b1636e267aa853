namespace Velmora.Game;

/// <summary>Lets the way to an attack or a raid stand still at its next moment, or go on.</summary>
public sealed class TransitionAnimationPauseNode : ActionNode
{
    public bool needToPauseTransition { get; set; }

    protected override void Start()
    {
        Settings.needToPauseTransitionAnimation = needToPauseTransition;
        Finish();
    }
}
