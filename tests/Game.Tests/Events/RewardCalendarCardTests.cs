/*
 * Pins the short form of amounts: 999 stays plain, and rounding lets 999,999 read 1,000K, not 1M.
 */
namespace Velmora.Game.Tests;

public sealed class RewardCalendarCardTests
{
    [Theory]
    [InlineData(999, "999")]
    [InlineData(15_400, "15K")]
    [InlineData(999_999, "1,000K")]
    [InlineData(2_500_000, "2.5M")]
    public void Amounts_are_short(ulong amount, string text) => Assert.Equal(text, RewardCalendarCard.ConvertToString(amount));
}
