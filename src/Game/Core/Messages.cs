namespace Velmora.Game;

/// <summary>
/// The bus of client-side notices. What is sent in one frame is delivered in the next, in the order of the sends.
/// It is the first task, so it delivers before the others run.
/// </summary>
public sealed class Messages : AppTaskBase
{
    private static readonly Bus Bus = new(
        static (_, handler, error) => Log.Error($"Messages.process: message={handler}\n{error}"), endsAtOnce: false);

    /// <summary>Listens until the owner's end; listening again moves to the end of the line.</summary>
    public static void Subscribe(GameMessage message, IOwner owner, Action handler) => Bus.Listen(message, owner, handler);

    public static void Subscribe<T>(GameMessage<T> message, IOwner owner, Action<T> handler) => Bus.Listen(message, owner, handler);

    public static void Subscribe<T1, T2>(GameMessage<T1, T2> message, IOwner owner, Action<T1, T2> handler) =>
        Bus.Listen(message, owner, handler);

    public static void Subscribe<T1, T2, T3>(GameMessage<T1, T2, T3> message, IOwner owner, Action<T1, T2, T3> handler) =>
        Bus.Listen(message, owner, handler);

    public static void Subscribe<T1, T2, T3, T4>(GameMessage<T1, T2, T3, T4> message, IOwner owner, Action<T1, T2, T3, T4> handler) =>
        Bus.Listen(message, owner, handler);

    /// <summary>For a listening that ends before its owner does.</summary>
    public static void Unsubscribe(Topic message, Delegate handler) => Bus.End(message, handler);

    /// <summary>Queues a message for all who listen now. May be called from any thread.</summary>
    public static void Send(GameMessage message)
    {
        if (Bus.Send(message, static listener => ((Action)listener)()) is null)
        {
            Log.Error($"There is no listener of message: {message} ");
        }
    }

    public static void Send<T>(GameMessage<T> message, T a) => Bus.Send(message, listener => ((Action<T>)listener)(a));

    public static void Send<T1, T2>(GameMessage<T1, T2> message, T1 a, T2 b) =>
        Bus.Send(message, listener => ((Action<T1, T2>)listener)(a, b));

    public static void Send<T1, T2, T3>(GameMessage<T1, T2, T3> message, T1 a, T2 b, T3 c) =>
        Bus.Send(message, listener => ((Action<T1, T2, T3>)listener)(a, b, c));

    public static void Send<T1, T2, T3, T4>(GameMessage<T1, T2, T3, T4> message, T1 a, T2 b, T3 c, T4 d) =>
        Bus.Send(message, listener => ((Action<T1, T2, T3, T4>)listener)(a, b, c, d));

    /// <summary>Calls all who listen before it returns.</summary>
    public static void SendImmidiatly(GameMessage message) => Bus.SendNow(message, static listener => ((Action)listener)());

    public static void SendImmidiatly<T>(GameMessage<T> message, T a) => Bus.SendNow(message, listener => ((Action<T>)listener)(a));

    public static void SendImmidiatly<T1, T2>(GameMessage<T1, T2> message, T1 a, T2 b) =>
        Bus.SendNow(message, listener => ((Action<T1, T2>)listener)(a, b));

    public static void SendImmidiatly<T1, T2, T3>(GameMessage<T1, T2, T3> message, T1 a, T2 b, T3 c) =>
        Bus.SendNow(message, listener => ((Action<T1, T2, T3>)listener)(a, b, c));

    public static void SendImmidiatly<T1, T2, T3, T4>(GameMessage<T1, T2, T3, T4> message, T1 a, T2 b, T3 c, T4 d) =>
        Bus.SendNow(message, listener => ((Action<T1, T2, T3, T4>)listener)(a, b, c, d));

    public static void process() => Bus.Deliver();

    public static void pause() => Bus.IsPaused = true;

    public static void resume()
    {
        Bus.IsPaused = false;
        process();
    }

    public static void clear()
    {
        Bus.Clear();
        Bus.IsPaused = false;
    }

    public override void OnFrame() => process();
}
