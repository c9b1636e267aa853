namespace Velmora.Game;

/// <summary>Offers a page outside the game. It leads there once, and closes.</summary>
public abstract class PagePopup : Popup
{
    private bool _isClicked;

    protected FollowFacebookAndInstaPopupData Pages { get; private set; } = new("", "");

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        Pages = data as FollowFacebookAndInstaPopupData ?? Pages;
    }

    protected void Visit(string address, Action? onFollowed = null)
    {
        if (!_isClicked && IsSeen)
        {
            _isClicked = true;
            Stage.Device.OpenLink(address);
            onFollowed?.Invoke();
            Close();
        }
    }
}

public sealed class FollowFacebookPopup : PagePopup
{
    public void Follow() => Visit(Pages.fb_url, () => GameManager.account?.reqEventFBLastTime(GameManager.account.getServerTime()));
}

public sealed class FollowInstagramPopup : PagePopup
{
    public void Follow() => Visit(Pages.insta_url, () => GameManager.account?.reqEventInstaLastTime(GameManager.account.getServerTime()));
}

/// <summary>For one who follows both.</summary>
public sealed class VisitUsPopup : PagePopup
{
    public void FollowFB() => Visit(Pages.fb_url);

    public void FollowInsta() => Visit(Pages.insta_url);
}

/// <summary>The link's event is over, or its reward was taken; the game's page tells of the next.</summary>
public sealed class RewardLinkExpiredPopup : PagePopup
{
    public override void Open()
    {
        base.Open();
        gameManager?.rewardLinksManager?.CountAsUsed();
    }

    public void Join() => Visit(CommunityLinks.Load().facebook);
}
