namespace Velmora.Game;

/// <summary>The places where the game offers videos.</summary>
public sealed class ADSPlacementsManager
{
    /// <summary>What the video last watched is to bring about when its reward comes.</summary>
    public Action<TReward>? currentRewardAction { get; set; }

    /// <summary>By this the server knows what a watched video pays.</summary>
    public int GetPlacementID(ClickSender clickSender) =>
        GameManager.gameSettings?.ad_placement.Find(row => (int)row.placement == (int)clickSender)?.id ?? 0;

    public void OnRewardAction(TReward reward)
    {
        var action = currentRewardAction;
        currentRewardAction = null;
        action?.Invoke(reward);
    }

    public void SendWatchedAdsAnalytics(ClickSender clickSender, TReward reward)
    {
    }
}
