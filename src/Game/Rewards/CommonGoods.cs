using System.Globalization;

namespace Velmora.Game;

/// <summary>Coins, spins and potions as they stand beside each other where a gift is opened.</summary>
internal static class CommonGoods
{
    /// <summary>Writes how much of each a reward holds; true when statues follow.</summary>
    /// <param name="bottles">By the potion's kind.</param>
    public static bool Show(TReward reward, Text coins, Text spins, Text potions, Picture bottle, IReadOnlyList<Sprite> bottles)
    {
        var drinks = 0L;
        foreach (var element in reward.elements)
        {
            switch (element.type)
            {
                case ERewardElementType.coins:
                    coins.Value = element.amount.ToString("n0", CultureInfo.CurrentCulture);
                    break;
                case ERewardElementType.spins:
                    spins.Value = element.amount.ToString("n0", CultureInfo.CurrentCulture);
                    break;
                case ERewardElementType.helpers_food:
                    drinks += element.amount;
                    potions.Value = drinks.ToString(CultureInfo.CurrentCulture);
                    bottle.Sprite = bottles.ElementAtOrDefault(element.id1) ?? bottle.Sprite;
                    break;
            }
        }

        return reward.elements.Exists(static element => element.type == ERewardElementType.collections_card);
    }
}
