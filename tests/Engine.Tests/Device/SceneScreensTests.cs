/*
 * Checks the device's questions when they are drawn in the scene, under an object named
 * DeviceScreen, and answered by taps or the back button. The constructor swaps SceneScreens in for
 * the stage's own screens, Ask or OpenLink brings a screen up, and Step runs the frames it needs
 * to appear, count down or go away. Answers gather in _answers, so a test sees their order and
 * also notices one that comes too early or twice.
 */
using System.Numerics;

namespace Velmora.Engine.Tests.Device;

public sealed class SceneScreensTests : IDisposable
{
    private readonly DrawingFixture _fixture = new();
    private readonly List<DeviceAnswer> _answers = [];

    public SceneScreensTests()
    {
        Stage.ScreenSize = new Vector2(1080, 1920);
        Stage.Device.Screens = new SceneScreens(Stage);
    }

    private Stage Stage => _fixture.Stage;

    public void Dispose() => _fixture.Dispose();

    [Theory]
    [InlineData("Accept", DeviceAnswer.Accept)]
    [InlineData("Cancel", DeviceAnswer.Cancel)]
    [InlineData("Fail", DeviceAnswer.Fail)]
    public void A_question_is_answered_by_a_tap_even_while_the_game_takes_none(string button, DeviceAnswer answer)
    {
        // The game's input is off and its clock stands still, yet the question must still appear,
        // take the tap and close.
        Stage.Input.Enabled = false;
        Stage.Clock.TimeScale = 0;
        var isTried = answer == DeviceAnswer.Fail;
        Stage.Device.Screens = new SceneScreens(Stage) { OffersFaults = isTried };
        Stage.Device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.SignIn, "google"), _answers.Add);
        Step(60);
        // The Fail button exists either way, but is active only when OffersFaults is set.
        Assert.Equal(isTried, Stage.Root.Find("DeviceScreen")!.Find("Fail")!.IsActive);
        Tap(button);
        Step(60);
        Assert.Equal([answer], _answers);
        Assert.Null(Stage.Root.Find("DeviceScreen"));
    }

    [Fact]
    public void Questions_wait_for_each_other_and_take_the_back_button()
    {
        var heard = 0;
        Stage.BackPressed += () => heard++;
        Stage.Device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.SignIn, "google"), _answers.Add);
        Stage.Device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Share, "Title", "Text"), _answers.Add);
        Step(30);
        // Both questions are pending, but one press answers only the first. While any is open, the
        // game's own BackPressed stays silent; the third press finds none and gets through.
        Stage.PressBack();
        Step(60);
        Assert.Equal([DeviceAnswer.Cancel], _answers);
        Stage.PressBack();
        Step(60);
        Assert.Equal([DeviceAnswer.Cancel, DeviceAnswer.Cancel], _answers);
        Assert.Equal(0, heard);
        Stage.PressBack();
        Step(1);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_page_is_read_here_and_a_dead_address_is_told()
    {
        Assert.True(Stage.Device.OpenLink("page:HowToPlay"));
        Step(60);
        Assert.True(Shows(Stage.Texts.Get("HowToPlay.1.Text", "Reading")));
        Stage.PressBack();
        Step(60);
        Assert.Null(Stage.Root.Find("DeviceScreen"));

        // When the opener refuses, OpenLink returns false and the address itself is put on a
        // screen for the player to read.
        Stage.Device.LinkOpener = static _ => false;
        Assert.False(Stage.Device.OpenLink("https://example.org/gone"));
        Step(60);
        Assert.True(Shows("https://example.org/gone"));

        bool Shows(string words) =>
            Stage.Root.Find("DeviceScreen")!.GetAllInChildren<Text>().Exists(text => text.Value.Contains(words, StringComparison.Ordinal));
    }

    [Fact]
    public void A_link_on_a_page_leads_to_the_next()
    {
        Stage.Device.OpenLink("page:HowToPlay");
        Step(60);
        var text = Stage.Root.Find("DeviceScreen")!.GetAllInChildren<Text>().Find(text => text.Value.Contains("page:Tips", StringComparison.Ordinal))!;
        // Where the link lies depends on how the text is laid out, so the text's rectangle is
        // searched on a grid of 90 by 40 points. The query is lazy and stops at the first point on
        // a link.
        var places = from x in Enumerable.Range(0, 90) from y in Enumerable.Range(0, 40) select text.Object.RectMin + text.Object.Size * new Vector2(x / 90f, y / 40f);
        Stage.Input.Move(Stage.Renderer.ToPixel(places.Select(text.Object.ToWorld).First(place => text.LinkAt(place) is not null), text.Object));
        Stage.Input.Press();
        Step(2);
        Stage.Input.Release();
        Step(60);
        Assert.Equal(Stage.Texts.Get("Tips.Title", "Reading"), Stage.Root.Find("DeviceScreen")!.GetInChildren<DevicePage>()!.Title.Value);
    }

    [Fact]
    public void A_narrow_screen_has_room_for_the_button_that_closes_a_page()
    {
        Stage.ScreenSize = new Vector2(1080, 2400);
        Stage.Device.OpenLink("page:HowToPlay");
        Step(60);
        var close = Stage.Root.Find("DeviceScreen")!.Find("Close")!;
        // World positions count from the middle of the screen, so the button's right edge in
        // pixels may be at most half the width: 540 of 1080.
        var edge = (close.WorldPosition.X + close.Size.X / 2) * Stage.Root.Find("DeviceScreen")!.Get<Canvas>()!.PixelsPerUnit;
        Assert.InRange(edge, 0, Stage.ScreenSize.X / 2);
    }

    [Fact]
    public void An_advert_closed_too_soon_asks_first_and_gives_nothing()
    {
        Stage.Device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Advert, "IronSource"), _answers.Add);
        Step(3 * 60);
        // Close before the end only raises a question. Stay takes it away, the back button raises
        // it again, and nothing is answered until Leave, which cancels without a reward.
        Tap("Close");
        Tap("Stay");
        Stage.PressBack();
        Step(60);
        Assert.Empty(_answers);
        Tap("Leave");
        Step(2);
        Assert.Equal([DeviceAnswer.Cancel], _answers);
    }

    [Fact]
    public void An_advert_seen_to_its_end_rewards_whatever_was_asked_meanwhile()
    {
        Stage.Device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Advert, "IronSource"), _answers.Add);
        Step(5 * 60);
        // This raises the question too early and leaves it unanswered. The advert runs on behind
        // it to its end, but only the second Close delivers the acceptance.
        Tap("Close");
        Step(6 * 60);
        Assert.Empty(_answers);
        Tap("Close");
        Step(2);
        Assert.Equal([DeviceAnswer.Accept], _answers);
    }

    /// <summary>
    /// Presses the middle of a named object on the open device screen, which must exist. World
    /// places count from the centre with Y upwards, input from the top left with Y downwards: at
    /// 1080 by 1920, a place of (100, 200) pixels becomes (640, 760). Press and release each get a
    /// frame of their own.
    /// </summary>
    private void Tap(string name)
    {
        var target = Stage.Root.Find("DeviceScreen")!.Find(name)!;
        var canvas = Stage.Root.Find("DeviceScreen")!.Get<Canvas>()!;
        var place = target.WorldPosition * canvas.PixelsPerUnit;
        Stage.Input.Move((Stage.ScreenSize / 2) + new Vector2(place.X, -place.Y));
        Stage.Input.Press();
        Stage.Step();
        Stage.Input.Release();
        Stage.Step();
    }

    private void Step(int count)
    {
        for (var i = 0; i < count; i++)
        {
            Stage.Step();
        }
    }
}
