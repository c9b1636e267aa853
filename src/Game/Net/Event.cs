namespace Velmora.Game.Net;

/// <summary>
/// The bus between the game-server client and the game. In-events go to the client and are delivered where it
/// processes; out-events go to the game and are delivered on the main thread. Firing only queues.
/// </summary>
public static class Event
{
    private static readonly Bus Out = Side(nameof(Out));
    private static readonly Bus In = Side(nameof(In));

    /// <summary>Listens until the owner's end; listening again moves to the end of the line.</summary>
    public static void registerOut(NetEvent name, IOwner owner, Action handler) => Out.Listen(name, owner, handler);

    public static void registerOut<T>(NetEvent<T> name, IOwner owner, Action<T> handler) => Out.Listen(name, owner, handler);

    public static void registerOut<T1, T2>(NetEvent<T1, T2> name, IOwner owner, Action<T1, T2> handler) =>
        Out.Listen(name, owner, handler);

    public static void registerOut<T1, T2, T3>(NetEvent<T1, T2, T3> name, IOwner owner, Action<T1, T2, T3> handler) =>
        Out.Listen(name, owner, handler);

    public static void registerOut<T1, T2, T3, T4>(NetEvent<T1, T2, T3, T4> name, IOwner owner, Action<T1, T2, T3, T4> handler) =>
        Out.Listen(name, owner, handler);

    public static void registerIn(NetEvent name, IOwner owner, Action handler) => In.Listen(name, owner, handler);

    public static void registerIn<T>(NetEvent<T> name, IOwner owner, Action<T> handler) => In.Listen(name, owner, handler);

    public static void registerIn<T1, T2>(NetEvent<T1, T2> name, IOwner owner, Action<T1, T2> handler) =>
        In.Listen(name, owner, handler);

    public static void registerIn<T1, T2, T3>(NetEvent<T1, T2, T3> name, IOwner owner, Action<T1, T2, T3> handler) =>
        In.Listen(name, owner, handler);

    public static void registerIn<T1, T2, T3, T4>(NetEvent<T1, T2, T3, T4> name, IOwner owner, Action<T1, T2, T3, T4> handler) =>
        In.Listen(name, owner, handler);

    /// <summary>For a listening that ends before its owner does.</summary>
    public static void deregisterOut(Topic name, Delegate handler) => Out.End(name, handler);

    public static void deregisterIn(Topic name, Delegate handler) => In.End(name, handler);

    public static void fireOut(NetEvent name) => Fire(Out, name, static listener => ((Action)listener)());

    public static void fireOut<T>(NetEvent<T> name, T a) => Fire(Out, name, listener => ((Action<T>)listener)(a));

    public static void fireOut<T1, T2>(NetEvent<T1, T2> name, T1 a, T2 b) => Fire(Out, name, listener => ((Action<T1, T2>)listener)(a, b));

    public static void fireOut<T1, T2, T3>(NetEvent<T1, T2, T3> name, T1 a, T2 b, T3 c) =>
        Fire(Out, name, listener => ((Action<T1, T2, T3>)listener)(a, b, c));

    public static void fireOut<T1, T2, T3, T4>(NetEvent<T1, T2, T3, T4> name, T1 a, T2 b, T3 c, T4 d) =>
        Fire(Out, name, listener => ((Action<T1, T2, T3, T4>)listener)(a, b, c, d));

    public static void fireIn(NetEvent name) => Fire(In, name, static listener => ((Action)listener)());

    public static void fireIn<T>(NetEvent<T> name, T a) => Fire(In, name, listener => ((Action<T>)listener)(a));

    public static void fireIn<T1, T2>(NetEvent<T1, T2> name, T1 a, T2 b) => Fire(In, name, listener => ((Action<T1, T2>)listener)(a, b));

    public static void fireIn<T1, T2, T3>(NetEvent<T1, T2, T3> name, T1 a, T2 b, T3 c) =>
        Fire(In, name, listener => ((Action<T1, T2, T3>)listener)(a, b, c));

    public static void fireIn<T1, T2, T3, T4>(NetEvent<T1, T2, T3, T4> name, T1 a, T2 b, T3 c, T4 d) =>
        Fire(In, name, listener => ((Action<T1, T2, T3, T4>)listener)(a, b, c, d));

    public static void fireAll(NetEvent name)
    {
        fireIn(name);
        fireOut(name);
    }

    public static void fireAll<T>(NetEvent<T> name, T a)
    {
        fireIn(name, a);
        fireOut(name, a);
    }

    public static void fireAll<T1, T2>(NetEvent<T1, T2> name, T1 a, T2 b)
    {
        fireIn(name, a, b);
        fireOut(name, a, b);
    }

    /// <summary>
    /// Main thread, once a frame. What the server did to the entities comes first, so that a property is up to date
    /// when an event speaks of it.
    /// </summary>
    public static void processOutEvents()
    {
        EntityMailbox.Deliver();
        Out.Deliver();
    }

    /// <summary>Something waits for the client's next turn.</summary>
    public static bool hasInEvents => In.Waiting > 0;

    /// <summary>The thread that runs the client's processing.</summary>
    public static void processInEvents() => In.Deliver();

    public static void pause() => Out.IsPaused = true;

    public static void resume() => Out.IsPaused = false;

    public static void clear()
    {
        Out.Clear();
        In.Clear();
    }

    public static void clearFiredEvents()
    {
        Out.ClearSent();
        In.ClearSent();
    }

    private static Bus Side(string side) => new(
        (_, handler, error) => Dbg.ERROR_MSG($"Event::process{side}Events: event={handler}\n{error}"), endsAtOnce: true);

    private static void Fire(Bus side, Topic name, Action<Delegate> call)
    {
        if (side.Send(name, call) is null or 0 && Dbg.debugLevel <= DEBUGLEVEL.WARNING)
        {
            Dbg.WARNING_MSG($"Event::fire{(side == In ? nameof(In) : nameof(Out))}: event({name}) not found!");
        }
    }
}
