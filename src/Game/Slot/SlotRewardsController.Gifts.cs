using System.Numerics;

namespace Velmora.Game;

/// <summary>What reaches the machine from elsewhere: the fuel bar's capsule, and the spins of a watched video.</summary>
public sealed partial class SlotRewardsController
{
    private const string CapsuleTemplate = "rewards/Capsule";

    public SceneObject? _rootForFuelBarCapsule { get; set; }

    private static ADSController Adverts => Core.Instance.ADSController;

    /// <summary>Shows the capsule over the machine, then opens its popup. Until that closes the reels wait.</summary>
    public void ShowFuelBarEndReward(TReward reward)
    {
        // A reward without a capsule of its own comes in the plain one.
        var kind = reward.subType is >= ERewardSubType.Common and <= ERewardSubType.Tembric ? reward.subType : ERewardSubType.Common;
        var capsule = Stage.Assets.Template(CapsuleTemplate + kind)?.Instantiate(_rootForFuelBarCapsule ?? _rootForAnimation);
        capsule?.GetOrAdd<SortingOrder>().Order = ShieldOrder;

        // Goes on when the player leaves the screen: the reels must be freed in any case.
        _gameManager.Start(HandOver(reward, capsule));
    }

    /// <summary>The server pays the spins of a watched video; they fly to the button when they are there.</summary>
    public void ExtraSpinWatchComplete(ClickSender clickSender)
    {
        var placements = Adverts.placementsManager;
        GameManager.account?.reqVideoViewCompleted(placements.GetPlacementID((PlacementType)clickSender), 1);
        placements.SetRewardAction(reward =>
        {
            if (reward.elements.Count == 0)
            {
                Adverts.SettleSpins();
                return;
            }

            ShowExtraSpinAnimation(reward);
            placements.SendWatchedAdsAnalytics((PlacementType)clickSender, reward);
        });
    }

    public void ShowExtraSpinAnimation(TReward reward)
    {
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
        StartRoutine(ShowExtraSpin(reward.elements.FirstOrDefault()?.amount ?? 0));
    }

    private IEnumerator<Wait> HandOver(TReward reward, SceneObject? capsule)
    {
        using var reels = _gameManager.turns.Hold(Act.Spin | Act.Reels, _gameManager);
        yield return Wait.Seconds(2.35);
        yield return Wait.Until(HasNoPopup);
        RewardsManager.OpenFuelBarReward(reward);

        // The popup's ground covers it.
        yield return Wait.Seconds(0.4);
        capsule?.Destroy();
        yield return Wait.Until(HasNoPopup);

        bool HasNoPopup() => _gameManager.uiManager?.IsPopupOpened() != true;
    }

    private IEnumerator<Wait> ShowExtraSpin(long amount)
    {
        if (Stage.Assets.Template("rewards/ExtraSpin")?.Instantiate(_rootForAnimation) is { } badge)
        {
            badge.LocalScale = Vector2.Zero;
            Tween.Scale(badge, 1, 0.3f).Ease(Ease.OutBack);
            yield return Wait.Seconds(0.65);
            Tween.Scale(badge, 0, 0.25f).Ease(Ease.InBack);
            yield return Wait.Seconds(0.2);
            badge.Destroy();
        }

        _slotsWindow.spinButton?.FlyingSpin(_spinAnimation, _rootForAnimation, 1, isFromSlot: true);
        _slotsWindow.slotWindowIndicators?.ShowSpinButtonIndicator((int)Math.Min(amount, int.MaxValue), _slotsWindow, 0.75f, () =>
        {
            Adverts.SettleSpins();
            SlotsWindow.ShowSpins();
        });
        yield return Wait.Seconds(1.5);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
    }
}
