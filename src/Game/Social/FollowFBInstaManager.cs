namespace Velmora.Game;

/// <summary>While its event runs, offers to follow the game's pages: one, then the other, then both, and never too often.</summary>
public sealed class FollowFBInstaManager
{
    private GameEvent? _currentEvent;
    private FollowFBInsta? _currentItem;

    private static Account Account => GameManager.account!;

    private static long Now => (long)Account.getServerTime();

    /// <summary>What was offered when; each offer is noted.</summary>
    private static CurrentUserStorage? Offered => Core.Instance.localStorage?.user;

    public void Init(IOwner session)
    {
        Messages.Subscribe(MsgName.TRY_SHOW_FOLLOW_POPUPS, session, CheckPopupOpen);
        CheckEvent();
    }

    /// <summary>Takes the event that runs; the last one stays while none does.</summary>
    public bool CheckEvent()
    {
        if (GameManager.gameSettings is { } settings && settings.GetActiveEventsByType(GameEventType.Follow_FB_Insta) is [var running, ..])
        {
            _currentEvent = running;
            _currentItem = settings.follow_fb_insta.Find(row => row.event_key == running.event_key);
        }

        return _currentEvent is not null && _currentItem is not null;
    }

    /// <summary>The first page that is wanted decides, even when it is too early to ask for it again.</summary>
    public void CheckPopupOpen()
    {
        if (!FUEManager.Instance.FUESettings.GiftPopupIsShowed() || !CheckEvent() || Offered is not { } offered)
        {
            return;
        }

        var pages = _currentItem!;
        if (IsWanted(Account.event_fb_last_time, () => offered.lastTimeFBFollowShow = 0))
        {
            Offer(GameUIEnum.FollowFacebookPopup, offered.lastTimeFBFollowShow, pages.time_delay, now => offered.lastTimeFBFollowShow = now, new(pages.fb_link, ""));
        }
        else if (IsWanted(Account.event_insta_last_time, () => offered.lastTimeInstaFollowShow = 0))
        {
            Offer(GameUIEnum.FollowInstagramPopup, offered.lastTimeInstaFollowShow, pages.time_delay, now => offered.lastTimeInstaFollowShow = now, new("", pages.insta_link));
        }
        else
        {
            Offer(GameUIEnum.VisitUsPopup, offered.lastVisitUsShow, pages.mp_time_delay, now => offered.lastVisitUsShow = now, new(pages.mp_link1, pages.mp_link2));
        }
    }

    private static void Offer(GameUIEnum popup, long last, int delay, Action<long> note, FollowFacebookAndInstaPopupData pages)
    {
        if (last == 0 || Now - last >= delay)
        {
            note(Now);
            Messages.SendImmidiatly(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, popup, pages, true);
        }
    }

    /// <summary>Not for one who has followed the page in this very event; the next event may ask him at once.</summary>
    private bool IsWanted(long followed, Action forgetOffer)
    {
        if (followed > _currentEvent!.start_time && followed < _currentEvent.end_time)
        {
            forgetOffer();
            return false;
        }

        return true;
    }
}
