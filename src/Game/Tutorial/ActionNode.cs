using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>
/// A step of a tutorial. It does its work and finishes, or waits for something; whatever it listens to or has changed ends with it.
/// </summary>
[JsonConverter(typeof(KindConverter<ActionNode>))]
public abstract partial class ActionNode : Node
{
    /// <summary>Seconds that the game itself may take for anything a step waits for.</summary>
    private const double LongestWait = 15;

    private List<Routine> _waits = [];
    private ActionStage? _stage;
    private Lifetime? _run;

    protected static Account Account => GameManager.account!;

    protected static FUEManager Tutorial => FUEManager.Instance;

    protected static FUESettings Settings => Tutorial.FUESettings;

    protected static ElementsFUEManager Elements => Tutorial.ElementsManager;

    protected static WindowsManager Windows => Tutorial.wm;

    /// <summary>The player may touch all that shows; else only what steps lift or light, and popups.</summary>
    public virtual bool LeavesFree => false;

    /// <summary>The tutorial that this step is part of.</summary>
    protected ActionStage ParentStage => _stage!;

    /// <summary>Owns what the running step listens to.</summary>
    protected Lifetime Run => _run!;

    public void Start(ActionStage stage)
    {
        (_stage, _run, _waits) = (stage, new Lifetime(), []);
        Start();
    }

    /// <summary>Ends the step without going on to the next.</summary>
    public void ForceFinish()
    {
        if (_run is { } run)
        {
            _run = null;
            run.Dispose();
            _waits.ForEach(wait => wait.Stop());
            Release();
        }
    }

    /// <summary>Only the running step can finish, and only once.</summary>
    public void Finish()
    {
        if (_run is not null)
        {
            ForceFinish();
            _stage!.GoOn(this);
        }
    }

    /// <summary>What the step is about is not there: the player must not wait for it.</summary>
    public void GiveUp(string reason)
    {
        if (_run is not null)
        {
            Log.Warning($"Tutorial {_stage!.ID}, {GetType().Name}: {reason}; it goes on without.");
            Finish();
        }
    }

    /// <summary>The player was to come somewhere and did not: the tutorial goes back to its last checkpoint.</summary>
    protected void StartOver(string reason)
    {
        Log.Warning($"Tutorial {_stage!.ID}, {GetType().Name}: {reason}; it begins again at its checkpoint.");
        _stage.StartOver();
    }

    protected abstract void Start();

    /// <summary>Gives back what the step has changed for as long as it ran.</summary>
    protected virtual void Release()
    {
    }

    /// <summary>Waits for what the game owes the step, for a while.</summary>
    protected void Await(Func<bool> holds, Action then, string what, double longest = LongestWait)
    {
        if (holds())
        {
            then();
            return;
        }

        Begin(Steps());

        IEnumerator<Wait> Steps()
        {
            // Nothing comes over a lost connection, and the step does not lose patience meanwhile.
            for (var left = longest; left > 0; left -= Core.Instance.IsReconnectToBaseServer() ? 0 : Tutorial.Clock.Delta)
            {
                yield return Wait.NextFrame;
                if (holds())
                {
                    then();
                    yield break;
                }
            }

            GiveUp($"{what} did not come within {longest} s");
        }
    }

    /// <summary>Waits for what only the player can bring, however long he takes.</summary>
    protected void AwaitPlayer(Func<bool> holds, Action then)
    {
        Begin(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(holds);
            then();
        }
    }

    protected void After(double seconds, Action action)
    {
        Begin(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            action();
        }
    }

    private void Begin(IEnumerator<Wait> steps)
    {
        if (_run is null)
        {
            return;
        }

        var wait = Tutorial.StartRoutine(steps);

        // It may have ended the step at once.
        if (_run is not null)
        {
            _waits.Add(wait);
        }
    }
}
