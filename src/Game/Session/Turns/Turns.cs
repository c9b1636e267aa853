namespace Velmora.Game;

/// <summary>
/// Keeps order in a session: whoever needs the player's hands off something holds it, and nobody else can let go of it. What
/// is held ends with its owner at the latest. Whether something may happen now is asked here, too.
/// </summary>
public sealed partial class Turns(GameManager session)
{
    private readonly List<Held> _holds = [];

    /// <summary>Something is held, or let go.</summary>
    public event Action? Changed;

    /// <summary>Nobody holds any of it back, but perhaps the one who asks.</summary>
    public bool May(Act acts, IOwner? asker = null) =>
        !_holds.Exists(hold => (hold.Acts & acts) != 0 && (asker is null || hold.Owner != asker.Lifetime));

    /// <summary>One owner holds some of it back.</summary>
    public bool IsHeld(Act acts, IOwner by) => _holds.Exists(hold => (hold.Acts & acts) != 0 && hold.Owner == by.Lifetime);

    /// <summary>Holds something back until the handle is disposed.</summary>
    public IDisposable Hold(Act acts, IOwner owner) => Add(acts, owner, isHandle: true);

    /// <summary>The same for who keeps no handle: holds it, or lets go of it, however often it is said.</summary>
    public void Set(Act acts, bool isHeld, IOwner owner)
    {
        if (_holds.Find(hold => !hold.IsHandle && hold.Owner == owner.Lifetime) is not { } held)
        {
            if (isHeld)
            {
                Add(acts, owner, isHandle: false);
            }

            return;
        }

        held.Acts = isHeld ? held.Acts | acts : held.Acts & ~acts;
        if (held.Acts == Act.None)
        {
            held.Dispose();
        }
        else
        {
            Changed?.Invoke();
        }
    }

    private Held Add(Act acts, IOwner owner, bool isHandle)
    {
        var held = new Held(this, owner, isHandle) { Acts = acts };
        _holds.Add(held);
        Changed?.Invoke();

        // An owner that has ended already ends it at once.
        owner.Lifetime.Add(held);
        return held;
    }

    private sealed class Held(Turns turns, IOwner owner, bool isHandle) : IDisposable
    {
        public Act Acts { get; set; }

        public Lifetime Owner { get; } = owner.Lifetime;

        /// <summary>For logs.</summary>
        public string By => owner is Behaviour holder ? $"{holder}" : owner.GetType().Name;

        public bool IsHandle => isHandle;

        public void Dispose()
        {
            if (turns._holds.Remove(this))
            {
                Owner.Remove(this);
                turns.Changed?.Invoke();
            }
        }
    }
}
