/*
 * Checks what a stage does with the behaviours on its objects: the order of their hooks, an
 * exception inside one, routines that wait, and work posted from another thread. xUnit makes a new
 * instance of the class for each test, so a test starts with an empty stage of its own. Time moves
 * only through Step, and the tests then compare what Recorder or a local list has collected.
 */
namespace Velmora.Engine.Tests;

public class BehaviourTests
{
    private readonly Stage _stage = new();

    [Fact]
    public void Hooks_run_in_order_through_a_life()
    {
        var made = new SceneObject(_stage, "a");
        // Switched off before the behaviour is added, so that not even the created hook runs until
        // the object is first activated.
        made.SetActive(false);
        var recorder = made.Add<Recorder>();
        Assert.Empty(recorder.Calls);

        made.SetActive(true);
        _stage.Step();
        _stage.Step();
        made.SetActive(false);
        made.SetActive(true);
        _stage.Pause(true);
        // Destroy marks the object and hides it from searches at once, but its last hooks wait:
        // the next step still brings update and late, and then disabled and destroyed.
        made.Destroy();
        Assert.True(made.IsDestroyed);
        Assert.Null(_stage.Root.GetInChildren<Recorder>());
        _stage.Step();

        // Start appears once although the object is enabled twice.
        Assert.Equal(
            ["created", "enabled", "start", "update", "late", "update", "late", "disabled", "enabled", "pause", "update", "late", "disabled", "destroyed"],
            recorder.Calls);
    }

    [Fact]
    public void A_failing_hook_stops_nothing_else()
    {
        new SceneObject(_stage, "bad").Add<Failing>();
        var good = new SceneObject(_stage, "good").Add<Recorder>();
        // If the exception from Failing got out of the stage, this call itself would throw and end
        // the test.
        _stage.Step();
        Assert.Contains("update", good.Calls);
    }

    [Fact]
    public void Routines_wait_for_their_time_and_end_with_their_object()
    {
        var owner = new SceneObject(_stage, "a").Add<Recorder>();
        var seen = new List<string>();
        var ready = false;
        // The routine runs up to its first yield inside StartRoutine, before any step.
        owner.StartRoutine(Steps());
        Assert.Equal(["now"], seen);
        _stage.Step();
        Assert.Equal(["now", "frame"], seen);
        // Sixty steps make one second of stage time.
        Step(60);
        Assert.Equal("second", seen[^1]);

        // With a scale of 0 a wait in Seconds would never end, while RealSeconds goes on counting.
        _stage.Clock.TimeScale = 0;
        Step(60);
        Assert.Equal("real second", seen[^1]);
        _stage.Clock.TimeScale = 1;
        Step(10);
        ready = true;
        Step(1);
        Assert.Equal("condition", seen[^1]);

        owner.Object.Destroy();
        // More than three seconds, so the last one-second wait would have ended had the routine
        // outlived its object.
        Step(200);
        Assert.Equal("condition", seen[^1]);

        IEnumerator<Wait> Steps()
        {
            seen.Add("now");
            yield return Wait.NextFrame;
            seen.Add("frame");
            yield return Wait.Seconds(1);
            seen.Add("second");
            yield return Wait.RealSeconds(1);
            seen.Add("real second");
            yield return Wait.Until(() => ready);
            seen.Add("condition");
            yield return Wait.Seconds(1);
            seen.Add("too late");
        }
    }

    [Fact]
    public async Task Posted_work_runs_in_the_next_step()
    {
        var ran = 0;
        // Awaited, so the work is surely posted, from a pool thread, before the count is checked.
        await Task.Run(() => _stage.Post(() => ran++));
        Assert.Equal(0, ran);
        _stage.Step();
        Assert.Equal(1, ran);
    }

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _stage.Step();
        }
    }

    private sealed class Recorder : Behaviour
    {
        public List<string> Calls { get; } = [];

        protected override void OnCreated() => Calls.Add("created");

        protected override void OnEnabled() => Calls.Add("enabled");

        protected override void OnStart() => Calls.Add("start");

        protected override void OnUpdate() => Calls.Add("update");

        protected override void OnLateUpdate() => Calls.Add("late");

        protected override void OnDisabled() => Calls.Add("disabled");

        protected override void OnDestroyed() => Calls.Add("destroyed");

        protected override void OnPause(bool paused) => Calls.Add("pause");
    }

    private sealed class Failing : Behaviour
    {
        protected override void OnUpdate() => throw new InvalidOperationException("always");
    }
}
