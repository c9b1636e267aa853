using System.Numerics;

namespace Velmora.Game;

/// <summary>Rewards on their way to the counters.</summary>
public sealed partial class HUDManager
{
    private const int FlyingPieces = 5;

    /// <summary>Coins or spins fly to their counter, which shows above what is open until they have landed. Other goods have none.</summary>
    /// <param name="direction">To which side the way bends.</param>
    /// <param name="needToChangeOrder">The place they leave lies above the screen.</param>
    public void SendToCounter(
        ERewardElementType? kind, long amount, SceneObject from, Vector2 direction, bool needToChangeOrder, int pieces = FlyingPieces)
    {
        var prefabs = Core.Instance.resourceManager.PrefabsData;
        switch (kind)
        {
            case ERewardElementType.coins:
                ShowCoins(true);
                coins?.AddToAhead(true);
                hudAnimations?.FlyingCoin(prefabs?.coinReward, from, pieces, direction, fromEnergybar: true, needToChangeOrder);
                break;
            case ERewardElementType.spins:
                ShowMenuButton(true);
                ShowMenuButtonAhead(true);
                hudAnimations?.FlyingSpin(prefabs?.spinReward, from, pieces, amount, direction, needToChangeOrder);
                break;
        }
    }

    /// <summary>A crown flies for a new statue; the counter rises by as many as the statue has.</summary>
    public void SendCrowns(Template template, SceneObject from, int count)
    {
        ShowCrowns(true);
        var crown = template.Instantiate(from);
        stars?.AddCurrentCrownsToCounter(count);
        hudAnimations?.AddCrownToCounter(crown, isFromPopup: true, needAddCrownsAhead: false);
        stars?.ShowCurrentCrownsIndicator(0.75f);
        After(1.1, crown.Destroy);
    }
}
