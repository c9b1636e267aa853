namespace Velmora.Game;

/// <summary>Sends analytics to their sinks.</summary>
public sealed class AnalyticsController : AppTaskBase
{
    /// <summary>Reports how long a step of the start took.</summary>
    public void AnalyticsGameStart(string taskName, string phaseName, int status, long actionTimeMs, long dbid)
    {
    }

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
