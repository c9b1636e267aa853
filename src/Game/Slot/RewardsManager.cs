/*
 * Subscribes to the server's two reward events on construction and holds flags about reward
 * display and game progress. Deregister drops both subscriptions by the same event, object and
 * method name, so those three must match the constructor's.
 */
namespace Velmora.Game;

/// <summary>Shows the rewards that the server grants.</summary>
public sealed class RewardsManager
{
    private readonly GameManager _gameManager;

    public RewardsManager(GameManager gameManager)
    {
        _gameManager = gameManager;
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARD, this, nameof(DrawReward));
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, this, nameof(DrawRewardList));
    }

    /// <summary>The fuel bar's last reward shows; the reels wait.</summary>
    public bool IsFuelReward { get; set; }

    /// <summary>Every location of the game is finished.</summary>
    public bool isCompleteAllLocations { get; private set; }

    public void DrawReward(TReward reward)
    {
    }

    public void DrawRewardList(List<TReward> rewards, long multiplier)
    {
    }

    public void SetCompleteAllLocations()
    {
        // Without an account the earlier answer stays.
        if (GameManager.account is not { } account)
        {
            return;
        }

        var world = account.worlds.Find(world => world.id == account.currentWorldId);
        // True only if each world carries Passed, the current location is its world's last and
        // each building has reached the level count. Location ids count from 0: with
        // location_count 5, only id 4 passes.
        isCompleteAllLocations = account.worlds.TrueForAll(known => known.flags.HasFlag(WorldsFlags.Passed))
            && world.location_count == account.currentLocationId + 1
            && account.buildings.TrueForAll(building => building.level >= account.GetCurrentBuildingsLevelCount());
    }

    public void Deregister()
    {
        Net.Event.deregisterOut(Events.SERVER_ACCOUNT_DRAWREWARD, this, nameof(DrawReward));
        Net.Event.deregisterOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, this, nameof(DrawRewardList));
    }
}
