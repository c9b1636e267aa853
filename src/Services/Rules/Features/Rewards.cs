using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Puts what was promised on the balances and shows it.</summary>
internal sealed class Rewards(Player player) : Feature(player)
{
    /// <summary>Gives what the settings promise and shows it.</summary>
    public void Give(SettingRewardType type, UReward promise) => Draw(Collect(type, promise));

    public void Give(SettingRewardType type, Chest? chest)
    {
        if (chest is not null)
        {
            Draw(Collect(type, new UReward { chest_id = chest.id, chest_amount = 1 }));
        }
    }

    /// <summary>Puts the goods on the balances, each kind with one notice, and says what they were.</summary>
    /// <param name="hasRawCoins">Some screens promise the coins as they stand in the settings.</param>
    public Reward Collect(SettingRewardType type, UReward promise, EFrom from = EFrom.reward, bool hasRawCoins = false)
    {
        var coins = hasRawCoins ? (long)promise.coins : Scale(promise.coins);
        long spins = promise.spins;
        var potions = new int[Player.Helpers.Foods.Count];
        potions[Math.Clamp((int)promise.potion_type, 0, potions.Length - 1)] += promise.potion_amount;
        List<(int Pack, int Id)> statues = [];
        Player.Statues.Draw(statues, promise.statue_amount, promise.statue_type, promise.statue_type);
        var capsule = ERewardSubType.None;
        for (var i = 0; i < promise.chest_amount; i++)
        {
            if (Settings.chests.Find(row => row.id == promise.chest_id) is not { } chest)
            {
                Game.Log($"Reward {type}: there is no chest {promise.chest_id}; the rest of the reward is given.");
                break;
            }

            capsule = (ERewardSubType)Math.Max(0, (int)chest.type);
            coins += Scale(chest.coins);
            spins += chest.spins;
            FillFromChest(chest, statues, potions);
            Player.Quests.Advance(QuestType.daily_quest_type_use_any_cheast);
        }

        var reward = new Reward(type, capsule, []);
        Player.AddCoins(coins, from);
        Player.AddSpins(spins, from);
        reward.Add(ERewardElementType.coins, coins);
        reward.Add(ERewardElementType.spins, spins);
        Player.Helpers.AddPotions(reward, potions);
        Player.Statues.Add(reward, statues);
        return reward;
    }

    /// <summary>What a promise of final coins, without chance in it, looks like; given to nobody.</summary>
    public Reward Describe(SettingRewardType type, UReward promise)
    {
        var reward = new Reward(type, ERewardSubType.None, []);
        reward.Add(ERewardElementType.coins, (long)promise.coins);
        reward.Add(ERewardElementType.spins, promise.spins);
        reward.Add(ERewardElementType.helpers_food, promise.potion_amount, (int)promise.potion_type);
        return reward;
    }

    private void FillFromChest(Chest chest, List<(int Pack, int Id)> statues, int[] potions)
    {
        var count = chest.number_of_statues_min + Roll(chest.number_of_statues_max - chest.number_of_statues_min + 1);
        Player.Statues.Draw(statues, count, chest.type_of_statues_min, chest.type_of_statues_max);
        if (Roll(100) < chest.chanse_for_specific_statue)
        {
            Player.Statues.Draw(statues, chest.number_of_specific_statues, chest.type_of_specific_statues_min, chest.type_of_specific_statues_max);
        }

        for (var i = 0; i < chest.number_of_potions; i++)
        {
            potions[(int)chest.type_of_potions_min + Roll(chest.type_of_potions_max - chest.type_of_potions_min + 1)]++;
        }
    }

    /// <summary>The same rounding as on the screens that promised the coins.</summary>
    public long Scale(ulong coins) => Scale(coins, Player.Level);

    public long Scale(ulong coins, int level) =>
        (long)CoinRounding.GetRoundedValue(coins, CoinRounding.GetCoinsRewardMultipliyer(Settings.levels, level));

    /// <summary>Nothing is due, or no more: whoever waits for this reward hears that there is none.</summary>
    public void Refuse(SettingRewardType type) => Draw(new Reward(type, ERewardSubType.None, []));

    public void Draw(Reward reward) => Call("drawReward", reward.ToRecord(), 1L);

    /// <param name="rewards">Each is shown by itself.</param>
    /// <param name="rate">The client multiplies the amounts by it.</param>
    public void Draw(IEnumerable<Reward> rewards, double rate = 1) => Call("drawRewardList", rewards.Select(reward => reward.ToRecord()), rate);
}
