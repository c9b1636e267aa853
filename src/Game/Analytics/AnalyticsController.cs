namespace Velmora.Game;

/// <summary>Sends analytics to their sinks.</summary>
public sealed class AnalyticsController : AppTaskBase
{
    public BackOfficeController BackOffice { get; } = new();

    private GuruTraffController GuruTraff { get; } = new();

    /// <summary>A session has opened: what belongs to a first start is done.</summary>
    public void APPOpen(string gameUserId, string prevToken, bool isUpgrade)
    {
        core.startFlag = false;
        BackOffice.AppOpen(gameUserId, prevToken, isUpgrade);
        GuruTraff.AppOpen(gameUserId, prevToken, isUpgrade);
    }

    /// <summary>Reports how long a step of the start took.</summary>
    public void AnalyticsGameStart(string taskName, string phaseName, int status, long actionTimeMs, long dbid)
    {
    }

    protected override void Init() => Messages.Subscribe(MsgName.APP_OPEN, this, APPOpen);

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            GuruTraff.Init();
            state = State.ended;
        }
    }
}
