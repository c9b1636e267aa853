/*
 * Supplies the base panel with the regular_daily_bonus list, which needs loaded game settings.
 */
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>The day's free card.</summary>
public sealed class DailyBonusFreePanel : DailyBonusPanel
{
    protected override List<DailyBonusData> Cards => GameManager.gameSettings!.regular_daily_bonus;
}
