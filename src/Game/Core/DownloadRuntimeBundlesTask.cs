/*
 * Goes to ended as soon as it enters inProgress, so GamePhase meets no waiting time here.
 */
namespace Velmora.Game;

/// <summary>Downloads bundles during play.</summary>
public sealed class DownloadRuntimeBundlesTask : AppTaskBase
{
    public override void Close()
    {
    }

    protected override void Init()
    {
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            state = State.ended;
        }
    }
}
