/*
 * Checks tweens by starting them on a scene object, stepping the stage a counted number of frames
 * and comparing the object's position, rotation or scale with the value due at that time. Sixty
 * steps make one second, so a duration of 0.5 ends on the 30th step, and many tests stop exactly
 * on such a border. Each test gets its own stage and box, so no tween outlives its test.
 */
using System.Numerics;

namespace Velmora.Engine.Tests;

public class TweenTests
{
    private readonly Stage _stage = new();
    private readonly SceneObject _box;

    public TweenTests() => _box = new SceneObject(_stage, "box");

    [Fact]
    public void Moves_after_its_delay_and_tells_start_and_end_once()
    {
        var calls = new List<string>();
        var tween = Tween.MoveLocal(_box, new(100, 50), 1).Delay(0.5f).Ease(Ease.Linear)
            .OnStart(() => calls.Add("start")).OnComplete(() => calls.Add("end"));
        // The delay takes 30 frames, so nothing may show at 29. At 60 the tween is 0.5 s into its
        // 1 s and X is half of 100; at 90 it ends.
        Step(29);
        Assert.Empty(calls);
        Assert.Equal(Vector2.Zero, _box.LocalPosition);
        Step(31);
        Assert.Equal(["start"], calls);
        Assert.Equal(50, _box.LocalPosition.X, 0.01);
        Assert.True(tween.IsPlaying);
        Step(30);
        Assert.Equal(["start", "end"], calls);
        Assert.Equal(new Vector2(100, 50), _box.LocalPosition);
        Assert.False(tween.IsPlaying);
    }

    /// <summary>
    /// After 90 frames a turn of 360 in one second is halfway through its second loop. Restart
    /// counts 180 again from 0, Yoyo is on its way back from 360 to 0, and Incremental adds to the
    /// first loop: 360 + 180 = 540, ending at 720.
    /// </summary>
    [Theory]
    [InlineData(Loop.Restart, 180f, 360f)]
    [InlineData(Loop.Yoyo, 180f, 0f)]
    [InlineData(Loop.Incremental, 540f, 720f)]
    public void Loops_turn_in_their_way(Loop kind, float inSecondLoop, float atEnd)
    {
        Tween.Rotate(_box, 360, 1).Ease(Ease.Linear).Loops(2, kind);
        Step(90);
        Assert.Equal(inSecondLoop, _box.LocalRotation, 0.01);
        Step(30);
        Assert.Equal(atEnd, _box.LocalRotation, 0.01);
    }

    [Fact]
    public void An_ended_tween_touches_neither_its_target_nor_the_next_user_of_its_place()
    {
        var old = Tween.Scale(_box, 2, 0.1f);
        // Ten frames outlast the 0.1 s tween, which frees its place for the next one. The old
        // handle must then do nothing: a Kill that got through would stop the new tween, and a
        // delay of 5 s would keep it from reaching 3 within 60 frames.
        Step(10);
        var next = Tween.Scale(_box, 3, 1);
        old.Kill();
        old.Delay(5).OnComplete(() => Assert.Fail("belongs to another"));
        Assert.True(next.IsPlaying);
        Step(60);
        Assert.Equal(new Vector2(3), _box.LocalScale);
    }

    /// <summary>
    /// The flag decides only whether OnComplete runs; the scale jumps to 4 either way. The second
    /// tween sits on the same object under another id, which shows that the id is matched as well
    /// as the target.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void Completing_by_id_jumps_to_the_end(bool callbacks, int calls)
    {
        var seen = 0;
        Tween.Scale(_box, 4, 1).Id("close").OnComplete(() => seen++);
        var other = Tween.Rotate(_box, 90, 1).Id("open");
        Step(1);
        Tween.Complete(_box, "close", callbacks);
        Assert.Equal(new Vector2(4), _box.LocalScale);
        Assert.Equal(calls, seen);
        Assert.True(other.IsPlaying);
        Assert.False(Tween.AnyPlaying(_box, "close"));
    }

    [Fact]
    public void Punches_end_where_they_began()
    {
        var furthest = 0f;
        Tween.PunchScale(_box, 0.2f, 0.25f, 1).OnUpdate(() => furthest = MathF.Max(furthest, _box.LocalScale.X));
        Tween.PunchPosition(_box, new Vector2(30), 0.25f);
        // A punch of 0.25 s lasts 15 frames: 5 land in mid-swing, and 10 more reach the end, where
        // the start values must be back exactly.
        Step(5);
        Assert.NotEqual(Vector2.Zero, _box.LocalPosition);
        Step(10);
        // The peak should be 1 + 0.2, but frames only sample the curve, so the highest value seen
        // may fall a little short.
        Assert.InRange(furthest, 1.18f, 1.2f);
        Assert.Equal(Vector2.One, _box.LocalScale);
        Assert.Equal(Vector2.Zero, _box.LocalPosition);
    }

    [Fact]
    public void It_ends_with_its_object_and_real_time_runs_through_a_pause()
    {
        var completed = false;
        var tween = Tween.Value(_box, 0, 1, 0.5f, _ => { }).OnComplete(() => completed = true);
        // With the time scale at 0 the 30 frames move only the real-time tween, which hangs on the
        // root and so survives the destruction of the box below.
        _stage.Clock.TimeScale = 0;
        var real = Tween.Nothing(_stage.Root, 0.5f).RealTime();
        Step(30);
        Assert.True(tween.IsPlaying);
        Assert.False(real.IsPlaying);
        _stage.Clock.TimeScale = 1;
        _box.Destroy();
        Step(60);
        Assert.False(tween.IsPlaying);
        Assert.False(completed);
    }

    [Fact]
    public void Counts_big_numbers_exactly_to_their_end()
    {
        var shown = 0L;
        // The end value is 2^53 - 1, far beyond what a float can hold exactly, so a count that
        // ends on a rounded product would miss it. The 0.85 s take 51 frames; the 52nd is past the
        // end.
        Tween.Number(_box, 1_000, 9_007_199_254_740_993 - 2, 0.85f, n => shown = n);
        Step(52);
        Assert.Equal(9_007_199_254_740_991, shown);
    }

    [Fact]
    public void A_path_passes_its_points()
    {
        var nearest = float.MaxValue;
        Tween.Path(_box, [new(100, 100), new(200, 0)], 1).Ease(Ease.Linear)
            .OnUpdate(() => nearest = MathF.Min(nearest, Vector2.Distance(_box.WorldPosition, new(100, 100))));
        Step(60);
        // No frame need fall exactly on the middle point, hence the 3 units of room; the last
        // point must be hit exactly.
        Assert.InRange(nearest, 0, 3);
        Assert.Equal(new Vector2(200, 0), _box.WorldPosition);
    }

    [Fact]
    public void Templates_play_their_tweens_again_and_again()
    {
        var made = Template.Parse("t", """
            <object name="a"><TweenAnimation id="open" kind="Scale" from="0" to="1" duration="0.5" ease="OutBack"/></object>
            """).Instantiate(_stage.Root);
        var animation = made.Get<TweenAnimation>()!;
        for (var run = 0; run < 2; run++)
        {
            animation.Play();
            Step(1);
            // One frame into each run the scale must be near 0 again. On the second run this
            // proves that Play starts from "from" and not from the 1 that the first run left
            // behind.
            Assert.InRange(made.LocalScale.X, 0, 0.3f);
            Step(29);
            Assert.Equal(Vector2.One, made.LocalScale);
            Assert.False(animation.IsPlaying);
        }
    }

    [Fact]
    public void Running_tweens_make_no_garbage()
    {
        // A duration of 100 s keeps all hundred tweens running throughout the count, so no ending
        // falls into it.
        for (var i = 0; i < 50; i++)
        {
            Tween.MoveLocal(_box, new(100, 50), 100);
            Tween.PunchScale(_box, 1, 100);
        }

        Step(10);
        var tweens = _stage.System<Tweens>();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            // Updating the system directly leaves out whatever else a stage step might allocate.
            tweens.Update(_stage.Clock);
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Every_ease_starts_and_ends_in_place()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, Easing.At(ease, 0), 0.001);
            Assert.Equal(1, Easing.At(ease, 1), 0.001);
        }
    }

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _stage.Step();
        }
    }
}
