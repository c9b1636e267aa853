namespace Velmora.Game;

/// <summary>
/// Keeps order in a session: whoever needs the player's hands off something holds it, and nobody else can let go of it. What
/// is held ends with its owner at the latest.
/// </summary>
public sealed class Turns
{
    private readonly List<Held> _holds = [];

    /// <summary>Something is held, or let go.</summary>
    public event Action? Changed;

    /// <summary>Nobody holds any of it back.</summary>
    public bool May(Act acts) => !_holds.Exists(hold => (hold.Acts & acts) != 0);

    /// <summary>Holds something back until the handle is disposed, or the owner's end.</summary>
    public IDisposable Hold(Act acts, IOwner owner)
    {
        var hold = new Held(this, acts, owner.Lifetime);
        _holds.Add(hold);
        Changed?.Invoke();

        // An owner that has ended meanwhile ends it at once.
        owner.Lifetime.Add(hold);
        return hold;
    }

    /// <summary>The same for who keeps no handle: once for each owner, however often it is said.</summary>
    public void Set(Act acts, bool isHeld, IOwner owner)
    {
        var held = _holds.Find(hold => hold.Acts == acts && hold.Owner == owner.Lifetime);
        if (!isHeld)
        {
            held?.Dispose();
        }
        else if (held is null)
        {
            Hold(acts, owner);
        }
    }

    private void End(Held hold)
    {
        if (_holds.Remove(hold))
        {
            hold.Owner.Remove(hold);
            Changed?.Invoke();
        }
    }

    private sealed class Held(Turns turns, Act acts, Lifetime owner) : IDisposable
    {
        public Act Acts => acts;

        public Lifetime Owner => owner;

        public void Dispose() => turns.End(this);
    }
}
