/*
 * Queues fired events for their listeners and calls them later, on the thread that runs Process.
 * Fire puts one entry in _fired for each listener registered at that moment; Process moves the
 * entries to _doing and invokes them in firing order, outside the lock. Each entry holds its Pair,
 * so the removed flag set by Deregister or Clear also stops entries that are already queued.
 */
namespace Velmora.Game.Net;

/// <summary>One direction of the event bus: who listens, and what was fired and not yet delivered.</summary>
internal sealed class EventSide(string name)
{
    private readonly Lock _lock = new();
    private readonly Dictionary<string, List<Event.Pair>> _events = [];
    /// <summary>
    /// Dequeued outside the lock, so Process must stay on one thread. What a pause leaves here goes
    /// out first at the next call.
    /// </summary>
    private readonly Queue<Event.EventObj> _doing = new();
    private Queue<Event.EventObj> _fired = new();

    public bool Register(string eventname, object obj, string funcname)
    {
        // Leaves one registration per event, object and method name; registering again moves it to
        // the end of the line.
        Deregister(eventname, obj, funcname);
        if (Handler.Find(obj.GetType(), funcname) is not { } method)
        {
            Dbg.ERROR_MSG($"Event::register: {obj}not found method[{funcname}]");
            return false;
        }

        lock (_lock)
        {
            if (!_events.TryGetValue(eventname, out var pairs))
            {
                _events[eventname] = pairs = [];
            }

            pairs.Add(new Event.Pair(obj, funcname, method));
        }

        return true;
    }

    /// <summary>What was fired for the registration dies with it, delivery under way included.</summary>
    public bool Deregister(string eventname, object obj, string funcname)
    {
        lock (_lock)
        {
            if (!_events.TryGetValue(eventname, out var pairs))
            {
                return false;
            }

            // Compared by reference: another object that merely equals this one keeps its
            // registration.
            var index = pairs.FindIndex(p => ReferenceEquals(p.obj, obj) && p.funcname == funcname);
            if (index < 0)
            {
                return false;
            }

            pairs[index].removed = true;
            pairs.RemoveAt(index);
            return true;
        }
    }

    public bool Deregister(object obj)
    {
        var found = false;
        lock (_lock)
        {
            foreach (var pairs in _events.Values)
            {
                // Backwards, so that RemoveAt does not shift a pair still to be checked.
                for (var i = pairs.Count - 1; i >= 0; i--)
                {
                    if (ReferenceEquals(pairs[i].obj, obj))
                    {
                        pairs[i].removed = true;
                        pairs.RemoveAt(i);
                        found = true;
                    }
                }
            }
        }

        return found;
    }

    public void Fire(string eventname, object?[] args)
    {
        lock (_lock)
        {
            if (_events.TryGetValue(eventname, out var pairs) && pairs.Count > 0)
            {
                foreach (var pair in pairs)
                {
                    // All listeners share one args array; Handler.Invoke puts converted numbers in
                    // a copy.
                    _fired.Enqueue(new Event.EventObj(pair, eventname, args));
                }

                return;
            }
        }

        if (Dbg.debugLevel <= DEBUGLEVEL.WARNING)
        {
            Dbg.WARNING_MSG($"Event::fire{name}: event({eventname}) not found!");
        }
    }

    /// <summary>Events fired by the handlers wait for the next call.</summary>
    public void Process(Func<bool> paused)
    {
        // Only the move is locked, so handlers may fire, register or deregister freely.
        lock (_lock)
        {
            while (_fired.TryDequeue(out var fired))
            {
                _doing.Enqueue(fired);
            }
        }

        // Taken out before the call: a handler may deliver again or clear the queue.
        while (!paused() && _doing.TryDequeue(out var next))
        {
            if (next.info.removed)
            {
                continue;
            }

            try
            {
                next.info.method.Invoke(next.info.obj, next.args);
            }
            catch (Exception e)
            {
                // A handler that throws costs only its own entry; the loop goes on with the next.
                Dbg.ERROR_MSG($"Event::process{name}Events: event={next.info.funcname}\n{e}");
            }
        }
    }

    public bool Has(string eventname)
    {
        lock (_lock)
        {
            // A list stays in the dictionary after its last listener has left, so its count
            // decides.
            return _events.TryGetValue(eventname, out var pairs) && pairs.Count > 0;
        }
    }

    public void Clear()
    {
        lock (_lock)
        {
            foreach (var pair in _events.Values.SelectMany(pairs => pairs))
            {
                // Process skips marked pairs, which covers entries already moved to _doing.
                pair.removed = true;
            }

            _events.Clear();
            _fired.Clear();
        }
    }

    /// <summary>
    /// Registrations stay, and so do entries already moved to _doing.
    /// </summary>
    public void ClearFired()
    {
        lock (_lock)
        {
            _fired.Clear();
        }
    }
}
