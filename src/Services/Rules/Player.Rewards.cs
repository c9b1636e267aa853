/*
 * Turns promises from the settings into goods on the player's balances and shows them on the
 * client. Collect is the centre: it gathers coins, spins, potions and statues, opening any chests
 * on the way, then books each kind and returns a Reward that lists them. Give joins Collect with
 * Draw, which sends the record to the screen. The other Give methods guard a particular gift with
 * a flag, a day or a waiting time kept in _data, and they write that guard before handing anything
 * out, so a repeated request finds it closed.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>Gives what the settings promise and shows it.</summary>
    private void Give(SettingRewardType type, UReward promise) => Draw(Collect(type, promise));

    /// <summary>
    /// A null chest gives nothing and shows nothing. Otherwise the chest is wrapped in a promise of
    /// one, so it takes the same path through Collect as any other reward.
    /// </summary>
    private void Give(SettingRewardType type, Chest? chest)
    {
        if (chest is not null)
        {
            Draw(Collect(type, new UReward { chest_id = chest.id, chest_amount = 1 }));
        }
    }

    /// <summary>Puts the goods on the balances, each kind with one notice, and says what they were.</summary>
    /// <param name="hasRawCoins">Some screens promise the coins as they stand in the settings.</param>
    private Reward Collect(SettingRewardType type, UReward promise, EFrom from = EFrom.reward, bool hasRawCoins = false)
    {
        // Scale fits the coins to the player's level; with hasRawCoins the figure from the
        // settings is booked unchanged.
        var coins = hasRawCoins ? (long)promise.coins : Scale(promise.coins);
        long spins = promise.spins;
        var potions = new int[_data.Foods.Count];
        // The clamp keeps an odd potion type inside the array by moving it to the nearest slot.
        // With an amount of 0 the slot does not matter. Foods must hold at least one kind.
        potions[Math.Clamp((int)promise.potion_type, 0, potions.Length - 1)] += promise.potion_amount;
        List<(int Pack, int Id)> statues = [];
        // Lower and upper limit are the same here, so the promised type is fixed and no chance to
        // climb is rolled.
        DrawStatues(statues, promise.statue_amount, promise.statue_type, promise.statue_type);
        var capsule = ERewardSubType.None;
        for (var i = 0; i < promise.chest_amount; i++)
        {
            if (Settings.chests.Find(row => row.id == promise.chest_id) is not { } chest)
            {
                // A chest missing from the settings ends only the chests; coins, spins, potions
                // and statues gathered so far are still booked below.
                _game.Log($"Reward {type}: there is no chest {promise.chest_id}; the rest of the reward is given.");
                break;
            }

            capsule = (ERewardSubType)Math.Max(0, (int)chest.type);
            // Each chest is scaled and rounded by itself before it is summed, so several chests
            // are not the same as one rounding of their total.
            coins += Scale(chest.coins);
            spins += chest.spins;
            FillFromChest(chest, statues, potions);
            // Stands inside the loop: a promise of three chests moves the quest by three steps.
            Advance(QuestType.daily_quest_type_use_any_cheast);
        }

        var reward = new Reward(type, capsule, []);
        // Nothing touches a balance until all chests are open. Collecting first is what lets
        // several chests end in one notice for each kind.
        AddCoins(coins, from);
        AddSpins(spins, from);
        reward.Add(ERewardElementType.coins, coins);
        reward.Add(ERewardElementType.spins, spins);
        AddPotions(reward, potions);
        AddStatues(reward, statues);
        return reward;
    }

    /// <summary>What a promise without chance in it is worth, given to nobody.</summary>
    private Reward Describe(SettingRewardType type, UReward promise)
    {
        var reward = new Reward(type, ERewardSubType.None, []);
        reward.Add(ERewardElementType.coins, Scale(promise.coins));
        reward.Add(ERewardElementType.spins, promise.spins);
        reward.Add(ERewardElementType.helpers_food, promise.potion_amount, (int)promise.potion_type);
        return reward;
    }

    private void FillFromChest(Chest chest, List<(int Pack, int Id)> statues, int[] potions)
    {
        // Roll(n) yields 0 to n - 1, so the + 1 makes the upper limit reachable: with 2 to 4
        // statues, Roll(3) adds 0, 1 or 2.
        var count = chest.number_of_statues_min + Roll(chest.number_of_statues_max - chest.number_of_statues_min + 1);
        DrawStatues(statues, count, chest.type_of_statues_min, chest.type_of_statues_max);
        // The chance is in per cent: 0 never passes, 100 always does. These statues come on top of
        // the ones drawn above.
        if (Roll(100) < chest.chanse_for_specific_statue)
        {
            DrawStatues(statues, chest.number_of_specific_statues, chest.type_of_specific_statues_min, chest.type_of_specific_statues_max);
        }

        for (var i = 0; i < chest.number_of_potions; i++)
        {
            // Each potion rolls its own kind. The limits are used as indexes without a clamp, so
            // the settings must keep them within the kinds in Foods.
            potions[(int)chest.type_of_potions_min + Roll(chest.type_of_potions_max - chest.type_of_potions_min + 1)]++;
        }
    }

    private void AddPotions(Reward reward, int[] potions)
    {
        for (var kind = 0; kind < potions.Length; kind++)
        {
            // The balance stops at 65535: 65530 with 10 more becomes 65535.
            _data.Foods[kind] = Math.Min(_data.Foods[kind] + potions[kind], ushort.MaxValue);
            reward.Add(ERewardElementType.helpers_food, potions[kind], kind);
        }

        if (potions.Any(count => count > 0))
        {
            Push("helper_foods");
        }
    }

    /// <summary>The same rounding as on the screens that promised the coins.</summary>
    private long Scale(ulong coins) =>
        (long)CoinRounding.GetRoundedValue(coins, CoinRounding.GetCoinsRewardMultipliyer(Settings.levels, _data.Level));

    private void Draw(Reward reward) => Call("drawReward", reward.ToRecord(), 1L);

    /// <param name="rewards">Each is shown by itself.</param>
    /// <param name="rate">The client multiplies the amounts by it.</param>
    private void Draw(IEnumerable<Reward> rewards, double rate = 1) => Call("drawRewardList", rewards.Select(reward => reward.ToRecord()), rate);

    private void GiveEndOfSpins()
    {
        // Given once for each player; the flag is never cleared here.
        if (!_data.HasEndOfSpinsGift)
        {
            _data.HasEndOfSpinsGift = true;
            Give(SettingRewardType.end_of_spins, Settings.reward_end_of_spins.ureward);
        }
    }

    private void GiveUpdate()
    {
        // The rules do not know what content the client loaded; it never changes twice a day.
        if (_data.UpdateGiftDay < _game.Today)
        {
            _data.UpdateGiftDay = _game.Today;
            Give(SettingRewardType.upgrade_bundles, Settings.reward_upgrade_bundles.ureward);
        }
    }

    private void GiveUpgrade()
    {
        // QxReward is the permission for this gift. Setting it to 0 uses it up, and the push tells
        // the client so before the goods are shown.
        if (_data.QxReward > 0)
        {
            _data.QxReward = 0;
            Push("qx_reward");
            Give(SettingRewardType.reward_type_fb_connect_reward, Settings.reward_fb_connect.ureward);
        }
    }

    private void GiveAdvert(int rowId, int status)
    {
        if (status != 1 || Settings.ad_placement.Find(row => row.id == rowId) is not { } row)
        {
            return;
        }

        // The client's own count runs on a clock that may be a little ahead.
        const int tolerance = 30;
        var seen = _data.Adverts.GetValueOrDefault(rowId);
        // The stored day wins if it is later than today, so a day that steps back does not open a
        // fresh count. Stored day 10 and today 9 keep the count; today 11 starts again at 0.
        var day = Math.Max(_game.Today, seen?.Day ?? 0);
        var count = seen?.Day == day ? seen.Count : 0;
        // The daily count belongs to the single row, but the waiting time is shared: the latest
        // NextTime among rows of the same placement holds for all of them.
        var nextTime = Settings.ad_placement.Where(other => other.placement == row.placement)
            .Max(other => _data.Adverts.GetValueOrDefault(other.id)?.NextTime ?? 0);
        // With the next time at 1000, a view reported at 970 is accepted and one at 969 is
        // refused.
        if (count >= row.ads_per_day || Now + tolerance < nextTime)
        {
            _game.Log($"Player {DbId}: advert {rowId} came too early or too often and is not rewarded.");
            return;
        }

        _data.Adverts[rowId] = new PlayerData.AdvertData(day, count + 1, Now + row.cooldown);
        // An advert for this placement is counted and moves the quest, but brings no goods here.
        if (row.placement != PlacementType.travel_back_placement)
        {
            Draw(Collect(SettingRewardType.video_ads, row.ureward, EFrom.ads));
        }

        Advance(QuestType.daily_quest_type_watch_ad);
    }

    /// <summary>The amount is worked out here as the client's screen does it; what the client sends is not read.</summary>
    private void GiveMissingResources()
    {
        // The delay must have passed completely: after a gift at 1000 with a delay of 60, a
        // request at 1060 is refused and one at 1061 is served.
        if (_data.MissingResourcesTime + Settings.missing_resources_time_delay >= Now)
        {
            return;
        }

        // The highest long stands for "nothing left to pay for" and is turned into a shortage of 0
        // below.
        var cheapest = long.MaxValue;
        for (var id = 0; id < BuildingsWord.Count; id++)
        {
            var level = BuildingsWord.Level(_data.Buildings, id);
            var prices = LevelRow.building_prices[id];
            // A broken building can offer two prices, its repair and its next level, and the lower
            // one counts.
            if (BuildingsWord.IsBroken(_data.Buildings, id) && level > 0)
            {
                cheapest = Math.Min(cheapest, RepairPrice(id));
            }

            if (level < prices.Count)
            {
                cheapest = Math.Min(cheapest, prices[level]);
            }
        }

        // With a cheapest price of 500 and 300 coins, 200 are missing and the fixed amount is
        // added to that. A player who can already pay gets just the fixed amount.
        var missing = cheapest == long.MaxValue ? 0 : Math.Max(0, cheapest - (long)_data.Coins);
        _data.MissingResourcesTime = Now;
        Push("missing_resources_reward_last_time");
        var coins = missing + Settings.missing_resources_coins_amount;
        AddCoins(coins, EFrom.reward);
        var reward = new Reward(SettingRewardType.missing_resources, ERewardSubType.None, []);
        reward.Add(ERewardElementType.coins, coins);
        Draw(reward);
    }
}
