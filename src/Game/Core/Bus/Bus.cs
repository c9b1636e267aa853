namespace Velmora.Game;

/// <summary>
/// Who listens to what, and what was sent and not yet delivered. Sending works from any thread, delivery belongs to one.
/// </summary>
/// <param name="failed">Told what a handler that threw was called for, its name, and its error.</param>
/// <param name="endsAtOnce">Who stops listening also misses what is being delivered just then.</param>
internal sealed class Bus(Action<Topic, string, Exception> failed, bool endsAtOnce)
{
    private readonly Lock _lock = new();
    private readonly Dictionary<string, List<Listening>> _listenings = [];
    private readonly Queue<Sent> _sent = new();
    private readonly Queue<Sent> _delivering = new();
    private volatile bool _isPaused;

    /// <summary>Calls that wait for the next delivery.</summary>
    public int Waiting => _sent.Count;

    public bool IsPaused { get => _isPaused; set => _isPaused = value; }

    /// <summary>Who listens already moves to the end of the line and misses what waits for it.</summary>
    public void Listen(Topic topic, IOwner owner, Delegate handler)
    {
        End(topic, handler);
        var listening = new Listening(this, topic, owner.Lifetime, handler);
        lock (_lock)
        {
            if (!_listenings.TryGetValue(topic.Name, out var all))
            {
                _listenings[topic.Name] = all = [];
            }

            all.Add(listening);
        }

        owner.Lifetime.Add(listening);
    }

    public void End(Topic topic, Delegate handler) => Find(topic, handler)?.Dispose();

    /// <summary>Queues a call for each who listens now.</summary>
    /// <returns>How many they are; nothing when nobody has ever listened.</returns>
    public int? Send(Topic topic, Action<Delegate> call)
    {
        lock (_lock)
        {
            if (!_listenings.TryGetValue(topic.Name, out var all))
            {
                return null;
            }

            foreach (var listening in all)
            {
                _sent.Enqueue(new Sent(listening, call));
            }

            return all.Count;
        }
    }

    public void SendNow(Topic topic, Action<Delegate> call)
    {
        Listening[] all;
        lock (_lock)
        {
            all = [.. _listenings.GetValueOrDefault(topic.Name) ?? []];
        }

        foreach (var listening in all)
        {
            Call(new Sent(listening, call));
        }
    }

    /// <summary>What the handlers send waits for the next delivery.</summary>
    public void Deliver()
    {
        lock (_lock)
        {
            while (_sent.TryDequeue(out var sent))
            {
                if (!sent.To.HasEnded)
                {
                    _delivering.Enqueue(sent);
                }
            }
        }

        // Taken out before the call: a handler may deliver again or clear the queue.
        while (!IsPaused && _delivering.TryDequeue(out var next))
        {
            if (!endsAtOnce || !next.To.HasEnded)
            {
                Call(next);
            }
        }
    }

    public void ClearSent()
    {
        lock (_lock)
        {
            _sent.Clear();
        }
    }

    public void Clear()
    {
        lock (_lock)
        {
            foreach (var listening in _listenings.Values.SelectMany(all => all))
            {
                listening.HasEnded = true;
            }

            _listenings.Clear();
            _sent.Clear();
        }
    }

    private Listening? Find(Topic topic, Delegate handler)
    {
        lock (_lock)
        {
            return _listenings.GetValueOrDefault(topic.Name)?.Find(listening => listening.Handler.Equals(handler));
        }
    }

    private void Call(Sent sent)
    {
        try
        {
            sent.Call(sent.To.Handler);
        }
        catch (Exception error)
        {
            failed(sent.To.Topic, sent.To.Handler.Method.Name, error);
        }
    }

    private readonly record struct Sent(Listening To, Action<Delegate> Call);

    private sealed class Listening(Bus bus, Topic topic, Lifetime owner, Delegate handler) : IDisposable
    {
        public Topic Topic => topic;

        public Delegate Handler => handler;

        public bool HasEnded { get; set; }

        public void Dispose()
        {
            lock (bus._lock)
            {
                HasEnded = true;
                bus._listenings.GetValueOrDefault(topic.Name)?.Remove(this);
            }

            owner.Remove(this);
        }
    }
}
