/*
 * Brings the matching counter forward before the pieces start flying to it, since the calendar
 * would otherwise cover it. A missing HUD, or a kind other than coins and spins, does nothing.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Sends what a day brought to its counter, which rises above the calendar for it.</summary>
internal static class CalendarFlights
{
    /// <summary>
    /// The number of pieces stays the same for every amount; only the spin flight is given the
    /// amount as well.
    /// </summary>
    private const int FlyingPieces = 5;

    private static readonly Vector2 Right = new(1, 0);

    public static void Send(HUDManager? hud, ERewardElementType? kind, long amount, SceneObject from)
    {
        var prefabs = Core.Instance.resourceManager.PrefabsData;
        switch (kind)
        {
            case ERewardElementType.coins:
                hud?.ShowCoins(true);
                hud?.coins?.AddToAhead(true);
                hud?.hudAnimations?.FlyingCoin(prefabs?.coinsPopupRewardPrefab, from, FlyingPieces, Right, fromEnergybar: true, needToChangeOrder: false);
                break;
            case ERewardElementType.spins:
                hud?.ShowMenuButton(true);
                hud?.ShowMenuButtonAhead(true);
                hud?.hudAnimations?.FlyingSpin(prefabs?.spinsPopupRewardPrefab, from, FlyingPieces, amount, Right, needToChangeOrder: false);
                break;
        }
    }
}
