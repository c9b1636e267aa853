/*
 * Adds level-dependent coin amounts to rewards and chests, and finds a reward's capsule type
 * through its chest id in the game settings.
 */
namespace Velmora.Game;

/// <summary>Coins and capsules of promised rewards as the player sees them now: they follow the level.</summary>
public static class RewardAmounts
{
    extension(UReward reward)
    {
        public ulong CoinsAmount
        {
            // Reading rounds the stored raw coins for the present level, while writing stores raw
            // coins, so a value written may read back different.
            get => GameManager.gameSettings?.GetRoundedValue(reward.coins) ?? reward.coins;
            set => reward.coins = value;
        }

        public ChestType chestType
        {
            get
            {
                if (GameManager.gameSettings?.chests.Find(row => row.id == reward.chest_id) is { } chest)
                {
                    return chest.type;
                }

                // Missing game settings end here too, and the capsule then counts as common.
                Log.Error($"Cant find chest with id: {reward.chest_id}");
                return ChestType.common;
            }
        }
    }

    extension(Chest chest)
    {
        public ulong CoinsAmount
        {
            get => GameManager.gameSettings?.GetRoundedValue(chest.coins) ?? chest.coins;
            set => chest.coins = value;
        }
    }
}
