namespace Velmora.Game;

/// <summary>
/// The bus of analytics events. While the services want none, nothing is kept. What is sent before the login, or during a reconnect,
/// waits for the login, in order.
/// </summary>
public sealed class AnalyticsMessages : AppTaskBase
{
    /// <summary>A game that never gets in must not fill the memory.</summary>
    private const int MostWaiting = 10_000;

    private static readonly Bus Bus = new(
        static (name, _, error) => Log.Error($"Messages.process: message={name}\n{error}"), endsAtOnce: false);

    private static bool IsWanted =>
        Core.HasInstance && Core.Instance.environmentSettings.debugMask.HasFlag(DebugMask.AnalyticsEnabled) && Bus.Waiting < MostWaiting;

    /// <summary>Listens until the owner's end; listening again moves to the end of the line.</summary>
    public static void Subscribe(AnalyticsEvent name, IOwner owner, Action handler) => Bus.Listen(name, owner, handler);

    public static void Subscribe<T>(AnalyticsEvent<T> name, IOwner owner, Action<T> handler) => Bus.Listen(name, owner, handler);

    /// <summary>Queues an event for all who listen now. May be called from any thread.</summary>
    public static void Send(AnalyticsEvent name)
    {
        if (IsWanted && Bus.Send(name, static listener => ((Action)listener)()) is null)
        {
            Log.Error($"There is no listener of message: {name} ");
        }
    }

    public static void Send<T>(AnalyticsEvent<T> name, T report)
    {
        if (IsWanted)
        {
            Bus.Send(name, listener => ((Action<T>)listener)(report));
        }
    }

    public static void process() => Bus.Deliver();

    public static void clear() => Bus.Clear();

    public override void OnFrame()
    {
        if (core.IsLogedInToGameServer())
        {
            process();
        }
    }

    /// <summary>The last moment for what still waits.</summary>
    public override void OnQuit() => process();

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            state = State.ended;
        }
    }
}
