namespace Velmora.Game;

/// <summary>The places where the game offers videos.</summary>
public sealed class ADSPlacementsManager
{
    /// <summary>What the video last watched is to bring about when its reward comes.</summary>
    public Action<TReward>? currentRewardAction { get; set; }

    public void OnRewardAction(TReward reward)
    {
        var action = currentRewardAction;
        currentRewardAction = null;
        action?.Invoke(reward);
    }
}
