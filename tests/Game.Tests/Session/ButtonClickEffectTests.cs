/*
 * Presses buttons through the stage's input and checks how they shrink, spring back, sound, click
 * and report. The constructor readies the built-in templates and the sound, Make places a button,
 * and input and animation then advance only as the tests step the stage. The pointer has to be
 * moved over the button before it is pressed, and a step has to follow for the press to be
 * noticed.
 */
using System.Numerics;
using Velmora.Engine;

namespace Velmora.Game.Tests;

public sealed class ButtonClickEffectTests : AccountTest
{
    private readonly Stage _stage;
    private readonly SceneObject _canvas;

    public ButtonClickEffectTests()
    {
        _stage = Stage.Current;
        _stage.Assets.Add(PackedContent.OpenBuiltin());
        _canvas = new SceneObject(_stage, "Canvas");
        _canvas.Add<Canvas>();
        var audio = _canvas.Add<AudioController>();
        audio.Init();
        audio.SwitchSound(true);
    }

    [Theory]
    [InlineData("PUNCH_BUTTON", 0.93f, 8, "activation_buttons_sfx", "")]
    [InlineData("PUNCH_CARD", 0.95f, 6, "tab_button_sfx", "tab_button_sfx")]
    [InlineData("PUNCH_PARENT", 0.93f, 8, "activation_buttons_sfx", "")]
    public void A_quick_tap_shows_the_whole_press_before_the_release(string type, float pressed, int frames, string sound, string special)
    {
        var (button, scaled) = Make(type, special);
        var clicks = 0;
        button.AddListener(() => clicks++);
        _stage.Input.Move(new Vector2(540, 960));
        _stage.Input.Press();
        _stage.Step();
        _stage.Input.Release();
        _stage.Step();
        // The finger is already off, yet the button is still smaller than its own size of 2: a
        // short tap does not cut the press off.
        Assert.True(scaled.LocalScale.X < 2);
        var least = 2f;
        // Twice the frames cover the way down and back up, with 4 to spare, so 8 frames give 20
        // steps. The least scale is then 2 × 0.93 = 1.86, or 2 × 0.95 = 1.9 for the card.
        for (var i = 0; i < frames * 2 + 4; i++)
        {
            least = Math.Min(least, scaled.LocalScale.X);
            _stage.Step();
        }

        Assert.Equal(2 * pressed, least, 0.001f);
        Assert.Equal(2, scaled.LocalScale.X, 0.001f);
        Assert.Equal(1, clicks);
        Assert.Contains(_stage.Sound.Played, played => played.Name == sound);
    }

    [Fact]
    public void Dragging_off_lets_go_and_the_next_tap_works()
    {
        var (_, scaled) = Make("PUNCH_PARENT", "");
        // The button returns to 2 while the pointer is still held elsewhere. The second round
        // shows that nothing of the first press is left to block the next.
        for (var round = 0; round < 2; round++)
        {
            _stage.Input.Move(new Vector2(540, 960));
            _stage.Input.Press();
            Step(10);
            Assert.Equal(1.86f, scaled.LocalScale.X, 0.001f);
            _stage.Input.Move(new Vector2(10));
            Step(10);
            Assert.Equal(2, scaled.LocalScale.X, 0.001f);
            _stage.Input.Release();
            Step(2);
        }
    }

    [Fact]
    public void Dragging_off_during_the_release_leaves_the_button_lively()
    {
        var (_, scaled) = Make("PUNCH_BUTTON", "");
        _stage.Input.Move(new Vector2(540, 960));
        _stage.Input.Press();
        Step(10);
        _stage.Input.Release();
        Step(2);
        // This press meets a release only two frames old, and dragging off a frame later
        // interrupts that as well. The last press must still reach the full 1.86.
        _stage.Input.Press();
        Step(1);
        _stage.Input.Move(new Vector2(10));
        Step(1);
        _stage.Input.Release();
        Step(20);
        _stage.Input.Move(new Vector2(540, 960));
        _stage.Input.Press();
        Step(10);
        Assert.Equal(1.86f, scaled.LocalScale.X, 0.001f);
    }

    [Fact]
    public void A_button_that_vanishes_while_pressed_comes_back_in_its_size()
    {
        var (button, scaled) = Make("PUNCH_PARENT", "");
        _stage.Input.Move(new Vector2(540, 960));
        _stage.Input.Press();
        Step(4);
        button.Object.SetActive(false);
        // Four frames are half of the press, and no step follows, so the size has to come back
        // within SetActive itself.
        Assert.Equal(2, scaled.LocalScale.X);
    }

    [Fact]
    public void A_button_that_gives_way_otherwise_is_told_of_as_well()
    {
        Template.Parse("Test", """<object name="Test" size="300 300"><Button/><Squash/><Box/><ButtonClickAnalytics analyticsButtonPath="Screen_Thing"/></object>""").Instantiate(_canvas);
        var told = new List<string>();
        Messages.Subscribe(MsgName.ANALYTICS_SHOW_SCREEN, _canvas.Get<Canvas>()!, (button, element, action, openedBy) => told.Add($"{button} {element} {action} {openedBy}"));
        Step(1);
        _stage.Input.Move(new Vector2(540, 960));
        _stage.Input.Press();
        Step(1);
        _stage.Input.Release();
        Step(2);
        // Hands the waiting messages to their subscribers; told is compared only after that.
        Messages.process();
        Assert.Equal(["Screen_Thing Button Clicked Nobody"], told);
    }

    private (Button Button, SceneObject Scaled) Make(string type, string sound)
    {
        var template = Template.Parse("Test", $"""<object name="Test"><use template="widgets/Button" click="{type}" sound="{sound}"/></object>""");
        var parent = template.Instantiate(_canvas);
        var button = parent.GetInChildren<Button>()!;
        var scaled = type == "PUNCH_PARENT" ? parent : button.Object;
        // PUNCH_PARENT shrinks the object around the button, the other kinds the button itself.
        // Its scale is 2 before the first step, which tells an effect that multiplies the object's
        // own size from one that sets it to 0.93.
        scaled.LocalScale = new Vector2(2);
        Step(1);
        return (button, scaled);
    }

    private void Step(int frames)
    {
        for (; frames > 0; frames--)
        {
            _stage.Step();
        }
    }
}
