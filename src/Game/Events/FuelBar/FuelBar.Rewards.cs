using System.Numerics;

namespace Velmora.Game;

/// <summary>Symbols fly in; a full section's reward flies out and opens its popup.</summary>
public sealed partial class FuelBar
{
    private const int FlyingIcons = 3;

    /// <summary>The reward leaves in front of the machine.</summary>
    private const int RewardOrder = 3;

    /// <summary>Rewards of full sections that have not been shown, the oldest first.</summary>
    private readonly Queue<TReward> _receivedReward = [];

    /// <summary>The symbols that fly now fill the section.</summary>
    private bool _sliderIsFull;

    /// <summary>Symbols have landed, and the machine waits until the bar has risen.</summary>
    private bool _isRising;

    /// <summary>Symbols fly to the bar: no spin meanwhile.</summary>
    private IDisposable? _flight;

    /// <summary>The spin that has brought rewards still runs, or the strike that it led to.</summary>
    private bool _awaitsPayOut;

    /// <summary>Rewards are on their way to the player, until the last popup is closed.</summary>
    private bool _isPaying;

    private SceneObject? _rewardTrail;

    [FromTemplate] private Template _targetEffectPrefab = null!;
    [FromTemplate] private SceneObject _finishTransformForTargetAnim = null!;
    [FromTemplate] private Animator _flyRewardAnimator = null!;
    [FromTemplate] private SceneObject _rewardParent = null!;

    /// <summary>For coins, spins and potions.</summary>
    [FromTemplate] private List<Template> _rewardTrailList = null!;

    /// <summary>A full section's reward. It arrives before the spin's result and shows after it.</summary>
    public void SetReward(TReward reward)
    {
        IsAnimation = true;
        _receivedReward.Enqueue(reward);
        _awaitsPayOut |= _wm?.slotsWindow?.slotMachine is { isSpinClicked: true };
        if (BarOf(reward)?.sections.ElementAtOrDefault(reward.elements[0].id2) is { } section)
        {
            Report(lastState, FuelBarCheckpoint.Full, section);
            Report(lastState, FuelBarCheckpoint.Begun, section);
        }

        // One that no spin brings to its end is not forgotten.
        gameManager?.rewardsManager?.ShowAtRest(PayWaiting);
    }

    /// <summary>A spin's pay-out is over: its symbols fly into the bar that asks for them.</summary>
    public void FlyTargetIconToEnergybar(ESlot rewardType)
    {
        _awaitsPayOut = false;
        if (_isPaying || gameManager is null)
        {
            return;
        }

        if (!IsShown || currBar is null || rewardType != currBar.target)
        {
            PayWaiting();
            return;
        }

        _flight ??= gameManager.turns.Hold(Act.Spin, this);
        if (_receivedReward.Count > 0)
        {
            _sliderIsFull = true;
            Hold();
        }

        var effect = _targetEffectPrefab.Instantiate<FuelbarTargetEffect>(_wm!.slotsWindow!.rewardsController!.GetRootForAnimation());
        effect.Init(_wm, _hud!);
        effect.Object.LocalScale = Vector2.Zero;
        effect.SetIcon(rewardType);
        effect.ShowAnimation(_finishTransformForTargetAnim, FlyingIcons, CompleteTargetFlying);
    }

    /// <summary>The bar feels a symbol that has landed.</summary>
    public void ShowTargetPunchAnimation()
    {
        AudioController.Instance?.PlayOneShot("fuel_bar_getting_sfx");
        Stage.System<Effects>().Play("effects/landing", _finishTransformForTargetAnim);
        Tween.Kill(icon.Object);
        icon.Object.LocalScale = Vector2.One;
        Tween.PunchScale(icon.Object, 0.2f, 0.3f, 1, 1).OnComplete(() => icon.Object.LocalScale = Vector2.One);
    }

    /// <summary>Called by the reward's flight when it is in front of everything.</summary>
    public void ShowRewardPopup()
    {
        Release();
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.SlotFuelBarRewardPopup, true);
    }

    /// <summary>Called by the reward's flight at its end: the popup shows the goods now.</summary>
    public void CompleteFlyRewardAnimation()
    {
        _rewardParent.Get<SortingOrder>()?.Destroy();
        _rewardTrail?.Destroy();
        _rewardTrail = null;
        _rewardParent.LocalScale = Vector2.Zero;
    }

    protected override void OnDestroyed()
    {
        Rest();
        Release();
    }

    private void CompleteTargetFlying()
    {
        ShowTargetPunchAnimation();
        _wm?.slotsWindow?.slotWindowIndicators?.ShowFuelBarIndicator(Account.mfb_win_amount, _wm.slotsWindow, 0);
        if (!_sliderIsFull || !_receivedReward.TryPeek(out var reward))
        {
            SetSliderValue();
            return;
        }

        _section = currBar?.sections.ElementAtOrDefault(reward.elements[0].id2) ?? _section;
        SetSliderToFullValue(() =>
        {
            Rest();
            ShowRewardAnimation();
        });
        _isRising = true;
    }

    /// <summary>Hands over what no symbols have brought.</summary>
    private void PayWaiting()
    {
        if (IsDestroyed || _isPaying || _awaitsPayOut || _receivedReward.Count == 0)
        {
            return;
        }

        Hold();
        UpdateData();
    }

    private void ShowRewardAnimation()
    {
        IsAnimation = false;
        if (_receivedReward.Count == 0)
        {
            UpdateData();
            return;
        }

        if (!gameManager!.turns.May(Act.Reward))
        {
            // The tutorial needs the machine; the reward can wait for its end.
            _isPaying = false;
            Release();
            gameManager.rewardsManager!.ShowAtRest(PayWaiting);
            return;
        }

        StartTrail();
        _flyRewardAnimator.SetTrigger("flyTrigger");
        AudioController.Instance?.PlayOneShot("sfx_fuelbar_fly_reward");
        AskForPopup();
    }

    private void StartTrail()
    {
        _rewardParent.GetOrAdd<SortingOrder>().Order = RewardOrder;
        var kind = _section?.ureward switch
        {
            { potion_amount: > 0 } => 2,
            { spins: > 0 } => 1,
            _ => 0,
        };
        _rewardTrail = _rewardTrailList.ElementAtOrDefault(kind)?.Instantiate(rewardIcon.Object);
        _rewardTrail?.SetAsFirstSibling();
    }

    private static void AskForPopup() => Messages.Send(MsgName.GET_GAME_POPUP, GameUIEnum.SlotFuelBarRewardPopup);

    private void ReturnPopup(Popup popup)
    {
        if (popup is not FuelBarRewardPopup)
        {
            return;
        }

        if (!_receivedReward.TryDequeue(out var reward))
        {
            Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.SlotFuelBarRewardPopup);
            return;
        }

        popup.SetData(new FuelBarRewardData(reward, UpdateDataAfterReceivedReward));
        if (!IsShown)
        {
            ShowRewardPopup();
        }
    }

    private void UpdateDataAfterReceivedReward()
    {
        var isLast = _receivedReward.Count == 0;
        if (isLast)
        {
            _isPaying = IsAnimation = false;
            Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.SlotFuelBarRewardPopup);
        }

        if (IsDestroyed || GameManager.account is null)
        {
            return;
        }

        if (!isLast)
        {
            Hold();
        }

        UpdateData();
        if (IsShown)
        {
            _rewardParent.LocalScale = Vector2.Zero;
            Tween.Scale(_rewardParent, 1, 0.4f).Ease(Ease.OutBack);
        }
    }

    /// <summary>No spin and no tap until the reward's popup is there.</summary>
    private void Hold()
    {
        _isPaying = true;
        if (gameManager!.turns.May(Act.Reward))
        {
            gameManager.SetBlockInteract(true, this);
        }
    }

    private void Release() => gameManager?.SetBlockInteract(false, this);

    /// <summary>Symbols have come to rest: the machine may spin.</summary>
    private void Rest()
    {
        IsAnimation = false;
        LetSpin();
    }

    private void LetSpin()
    {
        _isRising = false;
        _flight?.Dispose();
        _flight = null;
    }
}
