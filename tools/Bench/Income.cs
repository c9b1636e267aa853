/*
 * Sums up, per level, the coins won, the spins used and the goods claimed, and values them.
 * Callers report through CountSpins, CountWin and Count; the readers work out their result from
 * these totals at each call, so a reading midway covers what has been reported so far.
 */
using Velmora.GameData;

namespace Velmora.Bench;

/// <summary>
/// Where a player's wealth comes from. Coins count as a share of the island they were won at. A spin is worth the coins
/// that spins win at that island, with the spins that it wins in turn.
/// </summary>
internal sealed class Income(int levels)
{
    private readonly double[] _won = new double[levels];
    private readonly double[] _fresh = new double[levels];
    private readonly Dictionary<SettingRewardType, Goods> _goods = [];

    public int SpinsSpent { get; private set; }

    public double Total => _won.Sum() + _goods.Values.Sum(goods => goods.Coins.Sum());

    /// <summary>
    /// Amounts carry a sign: a cost of -5 raises the spent and the fresh spins by 5, and 3 spins
    /// won back then leave 5 spent and 2 fresh.
    /// </summary>
    public void CountSpins(int level, EFrom from, long amount)
    {
        if (from == EFrom.spin)
        {
            SpinsSpent -= (int)amount;
            _fresh[level] -= amount;
        }
        else if (from is EFrom.spin_up or EFrom.spin_shield or EFrom.helper)
        {
            _fresh[level] -= amount;
        }
    }

    public void CountWin(int level, double share) => _won[level] += share;

    public void Count(SettingRewardType type, int level, double coins, long spins)
    {
        if (!_goods.TryGetValue(type, out var goods))
        {
            _goods[type] = goods = new Goods(new double[levels], new double[levels]);
        }

        goods.Claims++;
        goods.Coins[level] += coins;
        goods.Spins[level] += spins;
    }

    public int Claims(SettingRewardType[] types) => Of(types).Sum(goods => goods.Claims);

    public double Coins(SettingRewardType[] types) => Of(types).Sum(goods => goods.Coins.Sum());

    public double Spins(SettingRewardType[] types) => Of(types).Sum(goods => goods.Spins.Sum());

    /// <summary>
    /// Null takes in all types. With 50 won over 25 fresh spins at a level, 10 spins there add 10 *
    /// 2 = 20; under 20 fresh spins the level takes the rate of all levels together, whose divisor
    /// is at least 1.
    /// </summary>
    public double Worth(SettingRewardType[]? types)
    {
        var average = _won.Sum() / Math.Max(1, _fresh.Sum());
        return Of(types).Sum(goods => goods.Coins.Sum()
            + goods.Spins.Select((spins, level) => spins * (_fresh[level] >= 20 ? _won[level] / _fresh[level] : average)).Sum());
    }

    private IEnumerable<Goods> Of(SettingRewardType[]? types) =>
        _goods.Where(entry => types is null || types.Contains(entry.Key)).Select(entry => entry.Value);

    private sealed record Goods(double[] Coins, double[] Spins)
    {
        public int Claims { get; set; }
    }
}
