/*
 * Checks the Animator: how triggers and flags choose a state, how tracks move objects over time,
 * and how blends, staggered children, events and restarts behave. Make wraps the given states in a
 * template for a popup with a panel and three children, and Step moves the stage on frame by
 * frame. A frame is a sixtieth of a second, which is how the frame counts follow from the times
 * written in the clips.
 */
using System.Numerics;
using System.Text;

namespace Velmora.Engine.Tests;

public class AnimatorTests
{
    private readonly Stage _stage = new();

    [Fact]
    public void A_triggered_state_plays_to_its_end_and_stays_there()
    {
        var (made, animator) = Make("""
            <state name="Idle"/>
            <state name="Open"><track on="Panel" scale="0 0; 0.5 1 Linear" alpha="0 0; 0.5 1 Linear"/></state>
            <state name="Close"><track on="Panel" scale="0 1; 0.5 0 Linear"/></state>
            <when trigger="open_trigger" to="Open"/>
            <when trigger="close_trigger" to="Close"/>
            """);
        var panel = made.Find("Panel")!;
        Assert.Equal("Idle", animator.CurrentState);
        // A state without tracks has no length and counts as finished at once.
        Assert.True(animator.NormalizedTime >= 1);

        // Late in a frame, the state before must not look like the end of the one asked for.
        animator.SetTrigger("open_trigger");
        // The trigger is taken up only in the next step, but the time already reads 0, so code
        // that waits for the end does not go on too early.
        Assert.Equal(0, animator.NormalizedTime);
        Step(1);
        Assert.Equal("Open", animator.CurrentState);
        Step(15);
        // Fifteen frames are 0.25 seconds, half of the clip's 0.5.
        Assert.Equal(0.5f, animator.NormalizedTime, 0.01f);
        Assert.Equal(0.5f, panel.LocalScale.X, 0.01f);
        Assert.Equal(0.5f, panel.Get<CanvasGroup>()!.Alpha, 0.01f);
        Step(15);
        Assert.InRange(animator.NormalizedTime, 0.999f, 1.05f);
        Assert.False(animator.IsInTransition);
        animator.SetTrigger("close_trigger");
        // One frame takes up the trigger, thirty play the half second, and one is to spare.
        Step(32);
        Assert.Equal(0, panel.LocalScale.X);
        Assert.Equal(1, panel.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void Flags_and_triggers_together_choose_the_state()
    {
        var (_, animator) = Make("""
            <state name="Closed"/>
            <state name="Opened"/>
            <state name="Shown" length="0.1" then="Closed"/>
            <when trigger="State" flag="OpenAnim" to="Opened"/>
            <when trigger="State" flag="!OpenAnim" to="Closed"/>
            <when trigger="show" to="Shown"/>
            """);
        animator.SetFlag("OpenAnim", true);
        Step(1);
        // A flag alone changes nothing, as each rule that names it also waits for the trigger.
        Assert.Equal("Closed", animator.CurrentState);
        animator.SetTrigger("State");
        Step(2);
        Assert.Equal("Opened", animator.CurrentState);
        animator.SetTrigger("show");
        // Taken back before a step has seen it, the trigger leaves no trace.
        animator.ResetTrigger("show");
        Step(1);
        Assert.Equal("Opened", animator.CurrentState);
        animator.SetTrigger("show");
        Step(1);
        Assert.Equal("Shown", animator.CurrentState);
        // "Shown" lasts 0.1 seconds, or six frames, and then goes to "Closed" by its own "then",
        // although the flag is still set and no trigger was given.
        Step(8);
        Assert.Equal("Closed", animator.CurrentState);
    }

    [Fact]
    public void Blends_from_where_things_are_and_gives_back_what_it_leaves()
    {
        var (made, animator) = Make("""
            <state name="Idle"/>
            <state name="Lean"><track on="Panel" turn="0 40" move="0 100 0"/></state>
            <when trigger="lean" to="Lean" blend="0.2"/>
            <when trigger="rest" to="Idle" blend="0.2"/>
            """);
        var panel = made.Find("Panel")!;
        animator.SetTrigger("lean");
        Step(7);
        Assert.True(animator.IsInTransition);
        // One frame takes up the trigger and six of the blend's twelve have passed, so the turn is
        // half of 40.
        Assert.Equal(20, panel.LocalRotation, 0.5);
        Step(10);
        Assert.Equal(40, panel.LocalRotation);
        // A move is added to the place the template gives: 10 + 100 = 110 across, and 20 stays.
        Assert.Equal(new Vector2(110, 20), panel.AnchoredPosition);
        animator.SetTrigger("rest");
        Step(20);
        // "Idle" has no track for the panel, so the blend leads back to the values it had before
        // "Lean".
        Assert.Equal(0, panel.LocalRotation);
        Assert.Equal(new Vector2(10, 20), panel.AnchoredPosition);
        // Once the way back is done the animator must stop writing the turn, or the value set here
        // would be lost in the next frame.
        panel.LocalRotation = 5;
        Step(5);
        Assert.Equal(5, panel.LocalRotation);
    }

    [Fact]
    public void Children_follow_one_after_the_other()
    {
        var (made, animator) = Make("""
            <state name="Idle"/>
            <state name="In"><track each="Panel" stagger="0.1" scale="0 0; 0.1 1 Linear"/></state>
            """);
        var rows = made.Find("Panel")!.Children;
        animator.Play("In");
        Step(9);
        // After 0.15 seconds the first child has finished its 0.1. The second began at 0.1 and is
        // halfway, and the third waits until 0.2. The whole takes 0.2 + 0.1 = 0.3 seconds, so the
        // state is at half as well.
        Assert.Equal([1f, 0.5f, 0f], rows.Select(r => MathF.Round(r.LocalScale.X, 2)));
        Assert.Equal(0.5f, animator.NormalizedTime, 0.01f);
    }

    [Fact]
    public void Events_play_sounds_and_call_methods_once_per_round()
    {
        var (made, animator) = Make("""
            <state name="Loop" loop="true" length="0.5">
              <event at="0.25" sound="tick_sfx" call="Note" value="7"/>
              <track on="Panel" Marked.Amount="0 0; 0.5 10 Linear"/>
            </state>
            """);
        _stage.Assets.Add(Sound.SoundTests.Pack(("tick_sfx", Sound.SoundTests.Wave(24_000, 2, 240, 8192))));
        var marked = made.Add<Marked>();
        var inside = made.Find("Panel")!.Add<Marked>();
        animator.Play("Loop");
        // Seventy-two frames are 1.2 seconds: two full rounds of 0.5 and 0.2 of a third. The event
        // fell due at 0.25 and 0.75 and comes next at 1.25, so it has run twice. The amount stands
        // at 0.2 / 0.5 * 10 = 4.
        Step(72);
        Assert.Equal([7, 7], marked.Notes);
        Assert.Equal(["tick_sfx", "tick_sfx"], _stage.Sound.Played.Select(sound => sound.Name));
        Assert.Equal(4, inside.Amount, 0.01);
    }

    [Fact]
    public void Switched_off_and_on_it_starts_again()
    {
        var (made, animator) = Make("""
            <state name="Idle"/>
            <state name="Gone"><track on="Panel" active="0 false"/></state>
            """);
        animator.Play("Gone");
        // Play shows the state's first moment at once, without waiting for a step.
        Assert.False(made.Find("Panel")!.ActiveSelf);
        made.SetActive(false);
        made.SetActive(true);
        Assert.Equal("Idle", animator.CurrentState);
        // Starting again also gives back what the left state had changed, or the panel would stay
        // hidden in "Idle".
        Assert.True(made.Find("Panel")!.ActiveSelf);
    }

    [Fact]
    public void Mistakes_in_clips_are_reported_and_the_rest_works()
    {
        var problems = Template.Parse("t", """
            <object><Animator>
              <state name="A"><track on="" skale="0 1" scale="0 1; 1"/><track turn="0 0; 1 90"/></state>
              <when trigger="go" to="Nowhere"/>
            </Animator></object>
            """).Check(_stage);
        // Collection asks for exactly these three problems in this order, so a report about the
        // sound second track would fail the test too.
        Assert.Collection(
            problems,
            p => Assert.Contains("skale", p),
            p => Assert.Contains("\"1\" has no value", p),
            p => Assert.Contains("Nowhere", p));
    }

    private (SceneObject Made, Animator Animator) Make(string clips)
    {
        var xml = new StringBuilder("<object name=\"Popup\"><Animator>").Append(clips).Append("""
            </Animator>
            <object name="Panel" pos="10 20"><object name="1"/><object name="2"/><object name="3"/></object></object>
            """);
        var made = Template.Parse("t", xml.ToString()).Instantiate(_stage.Root);
        return (made, made.Get<Animator>()!);
    }

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _stage.Step();
        }
    }

    private sealed class Marked : Behaviour
    {
        public List<int> Notes { get; } = [];

        public float Amount { get; set; }

        /// <summary>
        /// Only the clip's call="Note" leads here, by name, and the "7" written there arrives as a
        /// number. Amount is likewise set by the name in the track, so renaming either breaks the
        /// clip.
        /// </summary>
        private void Note(int value) => Notes.Add(value);
    }
}
