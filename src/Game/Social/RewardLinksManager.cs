using Velmora.Game.QSDK;

namespace Velmora.Game;

/// <summary>Rewards that come by a link: whoever starts the game with it has the reward of its event, once.</summary>
public sealed class RewardLinksManager(GameManager session)
{
    /// <summary>The link whose popup waits for a moment.</summary>
    private string _offered = "";

    public void Init() => TryGetLinkValues();

    /// <summary>Each link counts once on a device, from the moment when the player sees what has come of it. Until then it is kept.</summary>
    public void TryGetLinkValues()
    {
        if (Core.Instance.localStorage is not { } storage)
        {
            return;
        }

        if (UrlUtils.ParseQueryString(Stage.Current.Device.LaunchLink)?.GetValueOrDefault("uid") is { } followed
            && followed != storage.lastRewardLinkUID && followed != storage.waitingRewardLinkUID)
        {
            storage.waitingRewardLinkUID = followed;
            storage.SaveAll();
        }

        var uid = storage.waitingRewardLinkUID;
        if (uid.Length == 0 || uid == _offered || GameManager.account is not { } account || GameManager.gameSettings is not { } settings)
        {
            return;
        }

        _offered = uid;
        var running = settings.GetActiveEventsByType(GameEventType.RewardLink)
            ?.Find(entry => entry.uid == uid && !account.CheckGameEvent((uint)entry.id, (long)account.getServerTime()));
        if (running is not null && settings.reward_links.Find(row => row.event_key == running.event_key) is { } link)
        {
            session.uiManager?.OpenWhenQuiet(GameUIEnum.WelcomeBackPopup, new WelcomeBackPopupData(running.id, link.ureward, isPushGift: false));
        }
        else
        {
            session.uiManager?.OpenWhenQuiet(GameUIEnum.RewardLinkExpiredPopup);
        }
    }

    /// <summary>The player sees what has come of the link.</summary>
    public void CountAsUsed()
    {
        if (Core.Instance.localStorage is { waitingRewardLinkUID.Length: > 0 } storage)
        {
            (storage.lastRewardLinkUID, storage.waitingRewardLinkUID) = (storage.waitingRewardLinkUID, "");
            storage.SaveAll();
        }
    }
}
