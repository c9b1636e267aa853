namespace Velmora.GameData;

/// <summary>
/// How raw coins of the settings become the coins a player sees and gets. Client and services must agree to the
/// last coin, so both use this and keep its single-precision steps.
/// </summary>
public static class CoinRounding
{
    public static IReadOnlyList<RoundUp> Roundups { get; } =
    [
        new() { min = 0, max = 0, value = 1 },
        new() { min = 1, max = 50, value = 100 },
        new() { min = 51, max = 199, value = 100_000 },
        new() { min = 200, max = 699, value = 500_000 },
        new() { min = 700, max = 1199, value = 1_000_000 },
        new() { min = 1200, max = 4999, value = 2_000_000 },
        new() { min = 5000, max = 7999, value = 10_000_000 },
        new() { min = 8000, max = ulong.MaxValue, value = 50_000_000 },
    ];

    /// <summary>The coin factor of a level; levels beyond the table use its last row.</summary>
    public static float GetCoinsRewardMultipliyer(IReadOnlyList<Level> levels, int index) =>
        levels.Count == 0 ? 1f : levels[Math.Clamp(index, 0, levels.Count - 1)].coin_rewards_multiplier;

    /// <summary>Raw coins times the level's factor, rounded up to the step of the raw amount.</summary>
    public static ulong GetRoundedValue(ulong coins, float factor) => GetRoundedValue(coins, factor, Roundups);

    public static ulong GetRoundedValue(ulong coins, float factor, IReadOnlyList<RoundUp> roundups)
    {
        ulong step = 1;
        foreach (var row in roundups)
        {
            if (row.min <= coins && coins <= row.max)
            {
                step = row.value;
                break;
            }
        }

        if (step == 0)
        {
            return 0;
        }

        var scaled = (ulong)(factor * (float)(double)coins);
        var quotient = (ulong)MathF.Floor(scaled / step);
        return scaled == step * quotient ? scaled : step * (quotient + 1);
    }
}
