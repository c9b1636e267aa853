using System.Reflection;

namespace Velmora.Game;

/// <summary>
/// The bus of client-side notices. A subscriber names one of its public methods; what is sent in one frame is
/// delivered in the next, in the order of the sends. It is the first task, so it delivers before the others run.
/// </summary>
public sealed class Messages : AppTaskBase
{
    private static readonly Lock Guard = new();
    private static readonly Dictionary<MsgName, List<Pair>> Subscriptions = [];
    private static readonly LinkedList<MessageObj> DoingMessages = [];
    private static readonly List<MessageObj> SendedMessages = [];
    private static bool _isPauseOut;

    /// <summary>Subscribes a public method of an object; a renewed subscription moves to the end of the line.</summary>
    public static bool Subscribe(MsgName name, object subscriber, string handlerName)
    {
        Unsubscribe(name, subscriber, handlerName);
        if (subscriber.GetType().GetMethod(handlerName, BindingFlags.Public | BindingFlags.Instance) is not { } handler)
        {
            Log.Error($"Messages.register: {subscriber}not found method[{handlerName}]");
            return false;
        }

        lock (Guard)
        {
            if (!Subscriptions.TryGetValue(name, out var list))
            {
                Subscriptions[name] = list = [];
            }

            list.Add(new Pair(subscriber, handlerName, handler));
        }

        return true;
    }

    public static bool Unsubscribe(MsgName name, object subscriber, string handlerName)
    {
        removeSendedMessage(subscriber, name, handlerName);
        lock (Guard)
        {
            if (!Subscriptions.TryGetValue(name, out var list))
            {
                return false;
            }

            var at = list.FindIndex(p => ReferenceEquals(p.Subscriber, subscriber) && p.HandlerName == handlerName);
            if (at >= 0)
            {
                list.RemoveAt(at);
            }

            return at >= 0;
        }
    }

    /// <summary>Queues a message for all who are subscribed now. May be called from any thread.</summary>
    public static void Send(MsgName name, params object?[] arguments)
    {
        bool isKnown;
        lock (Guard)
        {
            isKnown = Subscriptions.TryGetValue(name, out var list);
            if (isKnown)
            {
                foreach (var pair in list!)
                {
                    SendedMessages.Add(new MessageObj(pair, name, arguments));
                }
            }
        }

        if (!isKnown && arguments.Length == 0)
        {
            Log.Error($"There is no listener of message: {name} ");
        }
    }

    /// <summary>Calls all subscribers before it returns.</summary>
    public static void SendImmidiatly(MsgName name, params object?[] arguments)
    {
        Pair[] pairs;
        lock (Guard)
        {
            if (!Subscriptions.TryGetValue(name, out var list))
            {
                return;
            }

            pairs = [.. list];
        }

        foreach (var pair in pairs)
        {
            Call(new MessageObj(pair, name, arguments));
        }
    }

    public static void process()
    {
        lock (Guard)
        {
            foreach (var message in SendedMessages)
            {
                DoingMessages.AddLast(message);
            }

            SendedMessages.Clear();
        }

        // Taken off before the call: a handler may resume the bus, which comes through here again.
        while (!_isPauseOut && DoingMessages.First is { } first)
        {
            DoingMessages.RemoveFirst();
            Call(first.Value);
        }
    }

    public static void pause() => _isPauseOut = true;

    public static void resume()
    {
        _isPauseOut = false;
        process();
    }

    public static bool isPause() => _isPauseOut;

    public static void clear()
    {
        lock (Guard)
        {
            Subscriptions.Clear();
            SendedMessages.Clear();
        }

        DoingMessages.Clear();
        _isPauseOut = false;
    }

    public static bool hasRegister(MsgName name)
    {
        lock (Guard)
        {
            return Subscriptions.ContainsKey(name);
        }
    }

    /// <summary>Drops what is queued for an object; <see cref="MsgName.EMPTY"/> without a handler name means everything.</summary>
    public static void removeSendedMessage(object subscriber, MsgName name, string handlerName)
    {
        var all = name == MsgName.EMPTY && handlerName.Length == 0;
        lock (Guard)
        {
            SendedMessages.RemoveAll(m =>
                ReferenceEquals(m.Pair.Subscriber, subscriber) && (all || (m.Name == name && m.Pair.HandlerName == handlerName)));
        }
    }

    public static bool deregister(object subscriber)
    {
        removeSendedMessage(subscriber, MsgName.EMPTY, "");
        lock (Guard)
        {
            foreach (var list in Subscriptions.Values)
            {
                list.RemoveAll(p => ReferenceEquals(p.Subscriber, subscriber));
            }
        }

        return true;
    }

    public override void OnFrame() => process();

    private static void Call(MessageObj message)
    {
        try
        {
            message.Pair.Handler.Invoke(message.Pair.Subscriber, message.Arguments);
        }
        catch (Exception error) when (error is TargetInvocationException or TargetParameterCountException or ArgumentException)
        {
            Log.Error($"Messages.process: message={message.Pair.HandlerName}\n{error.InnerException ?? error}");
        }
    }

    private sealed record Pair(object Subscriber, string HandlerName, MethodInfo Handler);

    private sealed record MessageObj(Pair Pair, MsgName Name, object?[] Arguments);
}
