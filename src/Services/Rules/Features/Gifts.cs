/*
 * Keeps the gifts a player can claim, and pays each when the client sends its request. Support and
 * push gifts wait in lists, which are sent whole and again after each claim; the other rewards
 * hang on a flag, a day or a time in the state. A claim changes that state before the reward goes
 * out, so that a repeated request finds nothing more to pay. A claim that is not due is answered
 * with a refusal, except for missing resources, where the client gets the last time again.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What the player gets without a price: from the support, for coming back, for what he lacks.</summary>
internal sealed class Gifts(Player player) : Feature<Gifts.State>(player, data => data.Gifts)
{
    /// <summary>So many gifts wait side by side; picks beyond them stay a number.</summary>
    private const int MostSupport = 50;

    public static AccountPart Part { get; } = new AccountPart<Gifts>(player => player.Gifts)
    {
        Properties =
        {
            ["qx_reward"] = gifts => gifts.Data.Upgrade,
            ["missing_resources_reward_last_time"] = gifts => gifts.Data.MissingResourcesTime,
        },
        Requests =
        {
            { "useSupportGifts", gifts => gifts.TakeSupportGift() },
            { "usePushGifts", gifts => gifts.TakePushGift() },
            { "reqEndOfSpinsReward", gifts => gifts.GiveEndOfSpins() },
            { "reqUpgradeBundlesReward", gifts => gifts.GiveUpdate() },
            { "reqQxConnect", gifts => gifts.GiveUpgrade() },
            { "reqMissingResourcesReward", (Gifts gifts, uint _) => gifts.GiveMissingResources() },
        },
        DebugRequests =
        {
            { "cheatAddSupportGift", gifts => gifts.SendSupport(new UReward { coins = 30, spins = 25 }) },
        },
    };

    public bool HasRoom => Data.Support.Count < MostSupport;

    /// <summary>There is content that the player has not seen or been thanked for; once a day at most.</summary>
    private bool IsUpdateDue => Data.UpdateDay < Game.Today && Data.UpdateContent != Game.ContentVersion;

    public override void PushLists()
    {
        PushSupportGifts();
        PushPushGifts();
        if (IsUpdateDue)
        {
            Call("setClientBundleVersion", (uint)Game.ContentVersion);
        }
    }

    /// <summary>
    /// A stored time or day that lies ahead of the clock would hold back the missing resources
    /// reward or the update reward until the clock caught up.
    /// </summary>
    public override void ForgetTheFuture()
    {
        Data.MissingResourcesTime = NotLater(Data.MissingResourcesTime);
        Data.UpdateDay = NotFarAhead(Data.UpdateDay);
    }

    /// <summary>
    /// The key comes from the inbox's counter, so it differs from the ids of that player's inbox
    /// entries too. Nothing is sent to the client here; SendSupport does that as well.
    /// </summary>
    public void AddSupport(UReward reward) => Data.Support.Add(new SupportGift(Player.Inbox.TakeId(), reward));

    /// <summary>A guest has registered; due once.</summary>
    public void ThankForUpgrade()
    {
        // IsUpgraded stays set after the claim has put Upgrade back to 0, so a second call cannot
        // make the reward due again.
        if (!Data.IsUpgraded)
        {
            Data.IsUpgraded = true;
            Data.Upgrade = 1;
        }
    }

    /// <summary>For one who stayed away for days.</summary>
    public void WelcomeBack()
    {
        // Counted in fractions of a day: exactly 2 days bring nothing, 3 days bring gift 1, 8 days
        // bring gift 2. A push gift still waiting keeps a new one from being added.
        var days = (Now - Player.LastSeen) / 86400.0;
        if (days > 2 && Data.Push.Count == 0)
        {
            Data.Push.Add(days > 7 ? 2 : 1);
        }
    }

    private void SendSupport(UReward reward)
    {
        AddSupport(reward);
        PushSupportGifts();
    }

    private void PushSupportGifts()
    {
        Call("clearSupportGifts");
        foreach (var gift in Data.Support)
        {
            var reward = new Reward(SettingRewardType.support_gift, ERewardSubType.Tembric, []);
            // Scaled for the display only: the stored gift keeps its raw coins, and
            // TakeSupportGift hands those to Collect.
            reward.Add(ERewardElementType.coins, Player.Rewards.Scale(gift.Reward.coins));
            reward.Add(ERewardElementType.spins, gift.Reward.spins);
            Call("addSupportGiftsItem", new Dictionary<string, object> { ["key"] = gift.Key, ["reward"] = reward.ToRecord() });
        }

        Call("initializeSupportGifts");
    }

    private void TakeSupportGift()
    {
        if (Data.Support.Count > 0)
        {
            // The gift that has waited longest goes first. With an empty list the client just gets
            // the list again.
            var reward = Player.Rewards.Collect(SettingRewardType.support_gift, Data.Support[0].Reward);
            Data.Support.RemoveAt(0);
            Player.Rewards.Draw(reward with { Capsule = ERewardSubType.Tembric });
        }

        PushSupportGifts();
    }

    private void PushPushGifts()
    {
        Call("clearPushGifts");
        foreach (var id in Data.Push)
        {
            Call("addPushGiftsItem", id);
        }

        Call("initializePushGifts");
    }

    private void TakePushGift()
    {
        var gift = Settings.push_rewards.Find(row => row.id == Data.Push.FirstOrDefault());
        // Math.Min makes this do nothing on an empty list. The id goes even if no settings row
        // matches it, so it cannot block those behind it.
        Data.Push.RemoveRange(0, Math.Min(1, Data.Push.Count));

        // The rest of the list first: when the gift's popup closes, the client looks for the next.
        PushPushGifts();
        if (gift is not null)
        {
            Player.Rewards.Give(SettingRewardType.reward_type_push_gifts, gift.ureward);
        }
    }

    private void GiveEndOfSpins()
    {
        // The flag is tested first, so Tutorial.End is not called again once the reward has been
        // given.
        if (!Data.HasEndOfSpins && Player.Tutorial.End())
        {
            Data.HasEndOfSpins = true;
            Player.Rewards.Give(SettingRewardType.end_of_spins, Settings.reward_end_of_spins.ureward);
        }
        else
        {
            Player.Rewards.Refuse(SettingRewardType.end_of_spins);
        }
    }

    private void GiveUpdate()
    {
        if (IsUpdateDue)
        {
            (Data.UpdateDay, Data.UpdateContent) = (Game.Today, Game.ContentVersion);
            Player.Rewards.Give(SettingRewardType.upgrade_bundles, Settings.reward_upgrade_bundles.ureward);
        }
        else
        {
            Player.Rewards.Refuse(SettingRewardType.upgrade_bundles);
        }
    }

    private void GiveUpgrade()
    {
        if (Data.Upgrade > 0)
        {
            Data.Upgrade = 0;
            Push("qx_reward");
            Player.Rewards.Give(SettingRewardType.reward_type_fb_connect_reward, Settings.reward_fb_connect.ureward);
        }
        else
        {
            Player.Rewards.Refuse(SettingRewardType.reward_type_fb_connect_reward);
        }
    }

    /// <summary>The amount is worked out here as the client's screen does it; what the client sends is not read.</summary>
    private void GiveMissingResources()
    {
        // The delay must have passed in full: with a last time of 1000 and a delay of 60, a
        // request at 1060 is turned away and one at 1061 is paid.
        if (Data.MissingResourcesTime + Settings.missing_resources_time_delay >= Now)
        {
            Push("missing_resources_reward_last_time");
            return;
        }

        // Stays at this value if no building has anything left to pay for; the shortfall then
        // counts as 0.
        var cheapest = long.MaxValue;
        for (var id = 0; id < BuildingsWord.Count; id++)
        {
            var level = BuildingsWord.Level(Player.Village.Buildings, id);
            var prices = LevelRow.building_prices[id];
            if (BuildingsWord.IsBroken(Player.Village.Buildings, id) && level > 0)
            {
                cheapest = Math.Min(cheapest, Player.Village.RepairPrice(id));
            }

            // The current level is the index of the next level's price, so a building whose level
            // equals the count has none left.
            if (level < prices.Count)
            {
                cheapest = Math.Min(cheapest, prices[level]);
            }
        }

        // If the cheapest step costs 5000 and the player has 3200 coins, 1800 are missing; with
        // 5000 or more it is 0. The fixed amount from the settings is added either way.
        var missing = cheapest == long.MaxValue ? 0 : Math.Max(0, cheapest - (long)Player.Coins);
        Data.MissingResourcesTime = Now;
        Push("missing_resources_reward_last_time");
        var coins = missing + Settings.missing_resources_coins_amount;
        Player.AddCoins(coins, EFrom.reward);
        // The coins are already credited above, so this reward is put together by hand just to be
        // shown.
        var reward = new Reward(SettingRewardType.missing_resources, ERewardSubType.None, []);
        reward.Add(ERewardElementType.coins, coins);
        Player.Rewards.Draw(reward);
    }

    public sealed class State
    {
        public List<SupportGift> Support { get; set; } = [];
        public List<int> Push { get; set; } = [];
        public bool HasEndOfSpins { get; set; }
        public long UpdateDay { get; set; }

        /// <summary>The content with which the player began, or for which he was thanked last.</summary>
        public int UpdateContent { get; set; }

        /// <summary>
        /// 1 while the reward for registering waits to be claimed, else 0.
        /// </summary>
        public int Upgrade { get; set; }
        public bool IsUpgraded { get; set; }
        public long MissingResourcesTime { get; set; }
    }

    public sealed record SupportGift(ulong Key, UReward Reward);
}
