/*
 * Turns reward records from the server into TReward objects, reports them to analytics and
 * announces them for display. Drawn rewards are passed on at once through an event and are not
 * kept here. Support and push gifts are collected in lists instead: a clear call empties the list,
 * add calls fill it, and the initialize call announces it.
 */
namespace Velmora.Game;

/// <summary>Rewards that the server has granted and the game is to show, and gifts waiting to be taken.</summary>
public sealed partial class Account
{
    public List<SupportGiftElement> supportGifts { get; } = [];

    /// <summary>Ids of gifts for coming back.</summary>
    public List<ushort> pushGifts { get; } = [];

    public ulong missing_resources_reward_last_time { get; private set; }

    public void set_missing_resources_reward_last_time(object? old) =>
        missing_resources_reward_last_time = Property<ulong>("missing_resources_reward_last_time");

    public void reqUpgradeBundlesReward() => baseCall("reqUpgradeBundlesReward");

    public void reqMissingResourcesReward(uint coinsAmount) => baseCall("reqMissingResourcesReward", coinsAmount);

    public void reqEventRewardLink(int eventID) => baseCall("reqEventRewardLink", eventID);

    public void useSupportGifts() => baseCall("useSupportGifts");

    public void usePushGifts() => baseCall("usePushGifts");

    /// <summary>
    /// The amounts from getReward are already multiplied. The multiplier stored on the reward is
    /// for information and must not be applied a second time.
    /// </summary>
    public void drawReward(IDictionary<string, object?> record, long multiplier)
    {
        var reward = getReward(record, multiplier);
        reward.multiplier = multiplier;
        SendRewardAnalytics(reward, multiplier);
        // Cleared before the event, so its handlers no longer find the purchase.
        lastPurchase = null;
        Net.Event.fireOut(Events.SERVER_ACCOUNT_DRAWREWARD, reward);
    }

    public void drawRewardList(IReadOnlyList<object?> list, double _multiplier)
    {
        // The fraction is cut off: 2.9 becomes 2, and 0.5 becomes 0, which leaves the rewards
        // without elements.
        var multiplier = (long)_multiplier;
        List<TReward> rewards = [.. list.Records().Select(record => getReward(record, multiplier))];
        // Reports all rewards before the single event. The multiplier goes along as the event's
        // second argument.
        rewards.ForEach(reward => SendRewardAnalytics(reward, multiplier));
        lastPurchase = null;
        Net.Event.fireOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, rewards, multiplier);
    }

    public void clearSupportGifts() => supportGifts.Clear();

    /// <summary>
    /// A multiplier of 1 keeps the amounts as the server sent them. No event is fired here, so
    /// listeners wait for initializeSupportGifts.
    /// </summary>
    public void addSupportGiftsItem(IDictionary<string, object?> record) =>
        supportGifts.Add(new SupportGiftElement(record.Get<ulong>("key"), getReward(record.Record("reward"), 1)));

    public void initializeSupportGifts() => Net.Event.fireOut(Events.SERVER_ACCOUNT_SUPPORT_GIFTS);

    public void clearPushGifts() => pushGifts.Clear();

    public void addPushGiftsItem(ushort id) => pushGifts.Add(id);

    public void initializePushGifts() => Net.Event.fireOut(Events.SERVER_ACCOUNT_PUSH_GIFTS);

    /// <summary>Parts of which nothing is left are dropped.</summary>
    private static TReward getReward(IDictionary<string, object?> record, long multiplier)
    {
        var reward = new TReward
        {
            type = (SettingRewardType)record.Get<short>("type"),
            subType = (ERewardSubType)record.Get<sbyte>("sub_type"),
        };
        // An amount of 50 with multiplier 3 gives 150, while 0 or a negative result is dropped. If
        // nothing is left, the reward is still returned with an empty list, so callers must not
        // count on a first element.
        reward.elements.AddRange(record.List("elements").Records()
            .Select(element => new TRewardElement
            {
                type = (ERewardElementType)element.Get<sbyte>("type"),
                id1 = element.Get<short>("id1"),
                id2 = element.Get<short>("id2"),
                amount = (long)((double)multiplier * element.Get<long>("amount")),
            })
            .Where(element => element.amount >= 1));
        return reward;
    }

    /// <summary>A gift from the support team.</summary>
    public sealed record SupportGiftElement(ulong key, TReward reward);
}
