/*
 * Fires the sounds and method calls of a state whose times lie in the stretch that Advance has
 * just covered, before it picks the next state.
 */
namespace Velmora.Engine;

public sealed partial class Animator
{
    private void RunEvents(AnimatorState state, double from, double to)
    {
        if (state.Events.Length == 0)
        {
            return;
        }

        var entry = _entries;
        foreach (var happening in state.Events)
        {
            // An event at 0 happens in the first frame that time moves; in a loop, once a round.
            var due = happening.At == 0 ? from == 0 && to > 0 : from < happening.At && happening.At <= to;
            if (!due && state.Loops && _length > 0)
            {
                // Counts rounds since the event's time: with length 1 and an event at 0.25, going
                // from 0.9 to 1.3 gives 1 > 0. A frame spanning several rounds still fires it
                // once.
                due = Math.Floor((to - happening.At) / _length) > Math.Floor((from - happening.At) / _length) && to > happening.At;
            }

            if (due)
            {
                Run(happening);
                // The call entered another state, so the remaining events belong to one that no
                // longer plays.
                if (entry != _entries)
                {
                    return;
                }
            }
        }
    }

    private void Run(ClipEvent happening)
    {
        if (happening.Sound is { } sound)
        {
            Stage.Sound.PlayOnce(sound);
        }

        if (happening.Call is not { } call || Target(happening.On) is not { } target)
        {
            return;
        }

        foreach (var behaviour in target.Behaviours)
        {
            if (!behaviour.IsDestroyed && NamedCall.Run(behaviour, call, happening.Value, this))
            {
                return;
            }
        }

        Log.Error($"{this}: nothing on \"{target.Name}\" has a method {call} that needs at most one value.");
    }
}
