namespace Velmora.Game.Net;

/// <summary>
/// The bus between the game-server client and the game. In-events go to the client and are delivered where it
/// processes; out-events go to the game and are delivered on the main thread. Firing only queues.
/// </summary>
public static class Event
{
    private static readonly EventSide Out = new("Out");
    private static readonly EventSide In = new("In");
    private static readonly Func<bool> Paused = () => _isPauseOut;
    private static readonly Func<bool> Never = () => false;
    private static volatile bool _isPauseOut;

    /// <summary>Names of registered methods must be public; the arguments fired must match their parameters.</summary>
    public static bool registerOut(string eventname, object obj, string funcname) => Out.Register(eventname, obj, funcname);

    public static bool registerIn(string eventname, object obj, string funcname) => In.Register(eventname, obj, funcname);

    public static bool deregisterOut(string eventname, object obj, string funcname) => Out.Deregister(eventname, obj, funcname);

    public static bool deregisterIn(string eventname, object obj, string funcname) => In.Deregister(eventname, obj, funcname);

    public static bool deregisterOut(object obj) => Out.Deregister(obj);

    public static bool deregisterIn(object obj) => In.Deregister(obj);

    public static bool hasRegisterOut(string eventname) => Out.Has(eventname);

    public static bool hasRegisterIn(string eventname) => In.Has(eventname);

    public static void fireOut(string eventname, params object?[] args) => Out.Fire(eventname, args);

    public static void fireIn(string eventname, params object?[] args) => In.Fire(eventname, args);

    public static void fireAll(string eventname, params object?[] args)
    {
        In.Fire(eventname, args);
        Out.Fire(eventname, args);
    }

    /// <summary>
    /// Main thread, once a frame. What the server did to the entities comes first, so that a property is up to date
    /// when an event speaks of it.
    /// </summary>
    public static void processOutEvents()
    {
        EntityMailbox.Deliver();
        Out.Process(Paused);
    }

    /// <summary>The thread that runs the client's processing.</summary>
    public static void processInEvents() => In.Process(Never);

    public static void pause() => _isPauseOut = true;

    public static void resume() => _isPauseOut = false;

    public static bool isPause() => _isPauseOut;

    public static void clear()
    {
        Out.Clear();
        In.Clear();
    }

    public static void clearFiredEvents()
    {
        Out.ClearFired();
        In.ClearFired();
    }

    internal sealed class Pair(object obj, string funcname, Handler method)
    {
        public readonly object obj = obj;
        public readonly string funcname = funcname;
        public readonly Handler method = method;
        public volatile bool removed;
    }

    internal readonly record struct EventObj(Pair info, string eventname, object?[] args);
}
