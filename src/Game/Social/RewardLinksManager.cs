using Velmora.Game.QSDK;

namespace Velmora.Game;

/// <summary>Rewards that come by a link: whoever starts the game with it has the reward of its event, once.</summary>
public sealed class RewardLinksManager(GameManager session)
{
    public void Init() => TryGetLinkValues();

    /// <summary>Each link counts once on a device, whatever comes of it.</summary>
    public void TryGetLinkValues()
    {
        if (Core.Instance.localStorage is not { } storage
            || UrlUtils.ParseQueryString(Stage.Current.Device.LaunchLink)?.GetValueOrDefault("uid") is not { } uid
            || uid == storage.lastRewardLinkUID)
        {
            return;
        }

        storage.lastRewardLinkUID = uid;
        storage.SaveAll();
        if (GameManager.account is not { } account || GameManager.gameSettings is not { } settings)
        {
            return;
        }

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
}
