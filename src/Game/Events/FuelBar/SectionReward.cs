using System.Globalization;

namespace Velmora.Game;

/// <summary>How a section's reward is shown in one picture and one text.</summary>
public static class SectionReward
{
    /// <param name="icons">Coins, spins, then potions by their kind.</param>
    public static void Show(UReward reward, Picture picture, Text amount, IReadOnlyList<Sprite> icons)
    {
        if (reward.CoinsAmount != 0)
        {
            Set(0, EventTexts.Amount(reward.CoinsAmount));
        }

        if (reward.spins > 0)
        {
            Set(1, reward.spins.ToString(CultureInfo.CurrentCulture));
        }

        if (reward.potion_amount > 0)
        {
            Set(2 + (int)reward.potion_type, EventTexts.Amount((ulong)reward.potion_amount));
        }

        void Set(int icon, string text)
        {
            if (icon < icons.Count)
            {
                (picture.Sprite, amount.Value) = (icons[icon], text);
            }
        }
    }
}
