namespace Velmora.Engine;

/// <summary>The tweens of a stage.</summary>
internal sealed class Tweens : IStageSystem
{
    private readonly List<TweenState> _running = [];
    private readonly Stack<TweenState> _free = new();

    public TweenState Take()
    {
        var state = _free.Count > 0 ? _free.Pop() : new TweenState();
        state.Begin();
        _running.Add(state);
        return state;
    }

    public void Update(Clock clock)
    {
        // What callbacks start now moves from the next frame on.
        var count = _running.Count;
        for (var i = 0; i < count; i++)
        {
            _running[i].Advance(clock);
        }

        Sweep();
    }

    /// <summary>Does something to every tween of a target, of an id, or of both.</summary>
    public bool Each(object? target, string? id, Func<TweenState, bool> work)
    {
        var any = false;
        for (var i = 0; i < _running.Count; i++)
        {
            var state = _running[i];
            if (state.IsAlive && (id is null || state.Id == id) && (target is null || state.Owner == target || state.Target == target))
            {
                any |= work(state);
            }
        }

        return any;
    }

    private void Sweep()
    {
        var kept = 0;
        for (var i = 0; i < _running.Count; i++)
        {
            var state = _running[i];

            // Kept ones that rest see no frames, so their object is asked here.
            if (state is { IsAlive: true, Owner.IsDestroyed: true })
            {
                state.Kill();
            }

            if (state.IsAlive)
            {
                _running[kept++] = state;
            }
            else
            {
                state.Clear();
                _free.Push(state);
            }
        }

        _running.RemoveRange(kept, _running.Count - kept);
    }
}
