namespace Velmora.Engine;

/// <summary>All running routines of a stage, in the order they were started.</summary>
internal sealed class Routines(Clock clock)
{
    private readonly List<Routine> _running = [];

    /// <summary>Starts a routine; it runs to its first wait before this returns.</summary>
    public Routine Start(Behaviour owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        _running.Add(routine);
        routine.Advance(clock);
        return routine;
    }

    public void StopAll(Behaviour owner)
    {
        // By index: stopping disposes an iterator, whose finally blocks may start or stop others.
        for (var i = 0; i < _running.Count; i++)
        {
            if (_running[i].Owner == owner)
            {
                _running[i].Stop();
            }
        }
    }

    public void Update(bool endOfFrame)
    {
        var count = _running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = _running[i];

            // An owner that was destroyed in this frame is only gone at its end; what its routines need may be gone already.
            if (routine.IsRunning && !routine.Owner.Object.IsDestroyed && routine.IsDue(clock, endOfFrame) && routine.IsRunning)
            {
                routine.Advance(clock);
            }
        }

        if (endOfFrame)
        {
            _running.RemoveAll(static r => !r.IsRunning);
        }
    }
}
