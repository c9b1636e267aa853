/*
 * Feeds the follow-page manager hand-made times and checks which popup it asks for. The
 * constructor sets up one running event with one page entry, and catches the popup message in
 * _offered. Each row then pushes its times, and Ask runs the manager and one frame of the message
 * task to get the answer.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>Which of the game's pages is offered, and when.</summary>
public sealed class FollowPageTests : AccountTest
{
    /// <summary>
    /// In seconds: a popup shown 995 seconds ago still holds back the next one, one shown 1005
    /// seconds ago does not.
    /// </summary>
    private const int Delay = 1000;

    private readonly FollowFBInstaManager _pages = new();
    private readonly long _now;
    private GameUIEnum? _offered;

    public FollowPageTests()
    {
        Core.Instance.CreateLocalStorage();
        Core.Instance.localStorage!.SetUser(1);
        Push("fue_mask_complete", 0x10000u);
        _now = (long)Account.getServerTime();
        Settings.events.Clear();
        // Because the event began 500 seconds ago, a page followed 900 seconds ago is offered
        // again, and one followed 100 seconds ago is passed over.
        Settings.events.Add(new GameEvent { id = 1, type = GameEventType.Follow_FB_Insta, event_key = "pages", start_time = _now - 500, end_time = _now + 5000 });
        Settings.follow_fb_insta.Clear();
        Settings.follow_fb_insta.Add(new FollowFBInsta { event_key = "pages", time_delay = Delay, mp_time_delay = Delay, fb_link = "page:A" });
        Messages.Subscribe(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, Core.Instance, (GameUIEnum popup, IPopupData _, bool _) => _offered = popup);
        _pages.Init(Core.Instance);
    }

    private static CurrentUserStorage User => Core.Instance.localStorage!.user!;

    /// <summary>All are seconds ago; 0 is never.</summary>
    [Theory]
    [InlineData(0, 0, 0, GameUIEnum.FollowFacebookPopup)]
    [InlineData(0, 0, Delay - 5, null)] // Too early, and the other page has to wait.
    [InlineData(0, 0, Delay + 5, GameUIEnum.FollowFacebookPopup)]
    [InlineData(900, 0, 0, GameUIEnum.FollowFacebookPopup)] // Followed before this event.
    [InlineData(100, 0, 0, GameUIEnum.FollowInstagramPopup)]
    [InlineData(100, 100, 0, GameUIEnum.VisitUsPopup)]
    public void The_first_page_that_is_wanted_decides(int facebook, int instagram, int offered, GameUIEnum? expected)
    {
        Push("event_fb_last_time", Ago(facebook));
        Push("event_insta_last_time", Ago(instagram));
        User.lastTimeFBFollowShow = Ago(offered);
        Assert.Equal(expected, Ask());
        // Asking again at once brings nothing, also right after an offer.
        Assert.Null(Ask());
    }

    [Fact]
    public void Nobody_is_asked_in_the_first_tutorial_or_without_an_event()
    {
        Push("fue_mask_complete", 0u);
        Assert.Null(Ask());
        Push("fue_mask_complete", 0x10000u);
        Settings.events.Clear();
        var later = new FollowFBInstaManager();
        Assert.False(later.CheckEvent());
    }

    private GameUIEnum? Ask()
    {
        _offered = null;
        _pages.CheckPopupOpen();
        // The message is handed to its subscribers in this frame; without it _offered would stay
        // null.
        Core.Instance.Tasks.OfType<Messages>().Single().OnFrame();
        return _offered;
    }

    /// <summary>
    /// Keeps 0 as 0, so that "never" does not turn into "just now".
    /// </summary>
    private long Ago(int seconds) => seconds == 0 ? 0 : _now - seconds;
}
