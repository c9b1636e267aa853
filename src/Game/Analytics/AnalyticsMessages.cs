namespace Velmora.Game;

/// <summary>The bus of analytics events.</summary>
public sealed class AnalyticsMessages : AppTaskBase
{
    /// <summary>No sink listens yet, so nothing is kept.</summary>
    public static void Send(AnalyticsEvent name)
    {
    }

    public static void Send<T>(AnalyticsEvent<T> name, T a)
    {
    }

    public static void Send<T1, T2, T3>(AnalyticsEvent<T1, T2, T3> name, T1 a, T2 b, T3 c)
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
