namespace Velmora.Engine;

/// <summary>Whoever has a lifetime: a behaviour until it is destroyed, a task until it is closed.</summary>
public interface IOwner
{
    Lifetime Lifetime { get; }
}

/// <summary>Holds what has to end together with its owner. A plain object keeps one in a field and disposes it at its end.</summary>
public sealed class Lifetime : IOwner, IDisposable
{
    private readonly Lock _lock = new();
    private List<IDisposable>? _owned = [];

    Lifetime IOwner.Lifetime => this;

    /// <summary>What comes too late ends at once.</summary>
    public void Add(IDisposable thing)
    {
        lock (_lock)
        {
            if (_owned is not null)
            {
                _owned.Add(thing);
                return;
            }
        }

        thing.Dispose();
    }

    /// <summary>For what ends earlier than its owner.</summary>
    public void Remove(IDisposable thing)
    {
        lock (_lock)
        {
            _owned?.Remove(thing);
        }
    }

    public void Dispose()
    {
        List<IDisposable>? owned;
        lock (_lock)
        {
            (owned, _owned) = (_owned, null);
        }

        owned?.ForEach(static thing => thing.Dispose());
    }
}
