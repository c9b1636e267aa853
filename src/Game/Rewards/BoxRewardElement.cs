/*
 * Fills one line of a box's contents: the Init overloads set the amount and, except for statues,
 * choose the picture from commonRewardSprites by position. That list must already be filled in the
 * order the constants expect, or an index fails or shows the wrong picture.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>One line of a box's contents.</summary>
public sealed class BoxRewardElement : Behaviour
{
    private const int SpinsPicture = 3;
    private const int CoinsPicture = 4;
    private const int FirstCapsule = 5;

    [FromTemplate] private Picture icon = null!;
    [FromTemplate] private Text amount = null!;

    /// <summary>The three potions, spins, coins, then capsules by their rarity.</summary>
    private List<Sprite> commonRewardSprites = [];

    public void Init(RewardType kind, long value)
    {
        // Kinds other than spins and coins keep the picture that the line already has.
        icon.Sprite = kind switch
        {
            RewardType.Spins => commonRewardSprites[SpinsPicture],
            RewardType.Coins => commonRewardSprites[CoinsPicture],
            _ => icon.Sprite,
        };
        // Large amounts are rounded: 15,400 gives 15K, 15,600 gives 16K and 2,540,000 gives 2.5M.
        amount.Value = ConvertToString(value);
    }

    public void Init(RewardType kind, PotionType potion, int value)
    {
        icon.Sprite = commonRewardSprites[(int)potion];
        amount.Value = value.ToString(CultureInfo.CurrentCulture);
    }

    public void Init(ChestType capsule, int value)
    {
        // A negative capsule value shows the first capsule, and value 2 gives index 7. There is no
        // upper limit, so the list needs a picture for the highest value.
        icon.Sprite = commonRewardSprites[FirstCapsule + Math.Max(0, (int)capsule)];
        amount.Value = value.ToString(CultureInfo.CurrentCulture);
    }

    public void Init(int statues) => amount.Value = statues.ToString(CultureInfo.CurrentCulture);

    /// <summary>999, 15K, 2.5M.</summary>
    public static string ConvertToString(long value) => value switch
    {
        >= 1_000_000 => (value / 1_000_000f).ToString("n1", CultureInfo.CurrentCulture) + "M",
        < 1000 => value.ToString("n0", CultureInfo.CurrentCulture),
        _ => (value / 1000f).ToString("n0", CultureInfo.CurrentCulture) + "K",
    };
}
