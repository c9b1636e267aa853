namespace Velmora.Game;

/// <summary>The bus of analytics events.</summary>
public sealed class AnalyticsMessages : AppTaskBase
{
    /// <summary>No sink listens yet, so nothing is kept.</summary>
    public static void Send(AnalyticsEvents name, params object?[] arguments)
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
