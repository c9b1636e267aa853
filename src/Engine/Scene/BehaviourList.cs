/*
 * Holds the live behaviours of a stage and runs their start, update and late update hooks in the
 * order they were added. Behaviour.RefreshLive calls Add and Remove, often from within a hook
 * while a loop here is running. Remove therefore leaves a null in the looped lists, and LateUpdate
 * closes these gaps once its own loop is over.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Velmora.Engine;

/// <summary>The live behaviours of a stage, with only those in the frame loop that override its hooks.</summary>
internal sealed class BehaviourList
{
    /// <summary>
    /// Reflection is slow, so its answer is kept per type and shared by all lists.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Hooks> HooksOfType = new();

    private readonly List<Behaviour?> _live = [];
    private readonly List<Behaviour?> _updating = [];
    private readonly List<Behaviour?> _lateUpdating = [];
    private readonly List<Behaviour> _toStart = [];
    private bool _hasGaps;

    [Flags]
    private enum Hooks
    {
        None = 0,
        Update = 1,
        LateUpdate = 2,
        Start = 4,
    }

    public void Add(Behaviour behaviour)
    {
        var hooks = HooksOfType.GetOrAdd(behaviour.GetType(), Find);
        _live.Add(behaviour);
        if (hooks.HasFlag(Hooks.Update))
        {
            _updating.Add(behaviour);
        }

        if (hooks.HasFlag(Hooks.LateUpdate))
        {
            _lateUpdating.Add(behaviour);
        }

        // A behaviour switched off and on again comes through here twice but must start once.
        if (hooks.HasFlag(Hooks.Start) && !behaviour.WasStarted)
        {
            _toStart.Add(behaviour);
        }
    }

    public void Remove(Behaviour behaviour)
    {
        // Gaps keep the indices of a loop that is running.
        Clear(_live, behaviour);
        Clear(_updating, behaviour);
        Clear(_lateUpdating, behaviour);
        // No gap is needed here, as RunStarts holds no index between steps.
        _toStart.Remove(behaviour);
        _hasGaps = true;
    }

    public void Update()
    {
        RunStarts();
        // The count is fixed first: what an update adds gets its first update next frame, though
        // the second RunStarts already starts it now.
        var count = _updating.Count;
        for (var i = 0; i < count; i++)
        {
            _updating[i]?.RunUpdate();
        }

        RunStarts();
    }

    public void LateUpdate()
    {
        // The count is read anew each turn, so a behaviour added by a late update still runs in
        // this pass.
        for (var i = 0; i < _lateUpdating.Count; i++)
        {
            _lateUpdating[i]?.RunLateUpdate();
        }

        if (_hasGaps)
        {
            _hasGaps = false;
            _live.RemoveAll(static b => b is null);
            _updating.RemoveAll(static b => b is null);
            _lateUpdating.RemoveAll(static b => b is null);
        }
    }

    /// <summary>Tells every live behaviour about something that happened to the program.</summary>
    public void Tell(Action<Behaviour> tell)
    {
        // Works on a copy, because a hook may add behaviours and so break the enumeration. One
        // removed midway is still told.
        foreach (var behaviour in _live.ToArray())
        {
            if (behaviour is not null)
            {
                tell(behaviour);
            }
        }
    }

    private static void Clear(List<Behaviour?> list, Behaviour behaviour)
    {
        // From the end: what leaves is mostly what came last.
        var at = list.LastIndexOf(behaviour);
        // Not found is normal: a behaviour is only in the lists whose hooks it overrides.
        if (at >= 0)
        {
            list[at] = null;
        }
    }

    private static Hooks Find(Type type)
    {
        var hooks = Hooks.None;
        if (Overrides(type, "OnUpdate"))
        {
            hooks |= Hooks.Update;
        }

        if (Overrides(type, "OnLateUpdate"))
        {
            hooks |= Hooks.LateUpdate;
        }

        if (Overrides(type, "OnStart"))
        {
            hooks |= Hooks.Start;
        }

        return hooks;
    }

    /// <summary>
    /// The lookup finds the most derived version, so Behaviour as declaring type means nobody
    /// overrode it. The names passed in must match parameterless methods of Behaviour, or the
    /// result is null and this throws.
    /// </summary>
    private static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, Type.EmptyTypes)!
            .DeclaringType != typeof(Behaviour);

    private void RunStarts()
    {
        while (_toStart.Count > 0)
        {
            var next = _toStart[0];
            // Taken out before it runs: if OnStart disables its own behaviour, Remove changes this
            // list, and removing index 0 afterwards would drop another one. Starts queued by a
            // start run in the same loop.
            _toStart.RemoveAt(0);
            next.RunStart();
        }
    }
}
