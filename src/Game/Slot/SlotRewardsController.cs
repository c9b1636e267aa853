using System.Numerics;

namespace Velmora.Game;

/// <summary>Shows what a spin brings: coins burst out, winning cells light up, spins and shields fly to their counters.</summary>
public sealed partial class SlotRewardsController : Behaviour
{
    /// <summary>Lit cells are drawn above the machine's frame.</summary>
    private const int LitCellOrder = 7;

    private const int ShieldOrder = 12;

    private const double LitSeconds = 1.5;

    /// <summary>What is left of it for a player in a hurry.</summary>
    private const double HurriedSeconds = 0.25;

    private GameManager _gameManager = null!;
    private SlotsWindow _slotsWindow = null!;
    private SceneObject? _flashEffectGO;

    /// <summary>When the cells that are lit have been seen, and the machine is free again.</summary>
    private double _litUntil;

    public SlotRewardNotification? rewardNotification { get; set; }

    [FromTemplate] public SceneObject _rootForAnimation { get; set; } = null!;

    /// <summary>In the order of <see cref="CoinAnims"/>.</summary>
    public List<Template> _coinAnimations { get; set; } = [];

    public Template? _shieldAnimation { get; set; }

    public Template? _spinAnimation { get; set; }

    /// <summary>What winning symbols do, by their numbers.</summary>
    public List<Template> _symbolActs { get; set; } = [];

    public Template? _spinEffect { get; set; }

    public Template? _shieldEffect { get; set; }

    public Template? _coinsPackEffect { get; set; }

    public Template? _spinButtonFlashEffect { get; set; }

    public void Init(GameManager gameManager, SlotsWindow window) => (_gameManager, _slotsWindow) = (gameManager, window);

    public SceneObject GetRootForAnimation() => _rootForAnimation;

    public void ShowBigCoinsRewardEffect() => LightCells(ESlot.coin_pack, reel => reel.CoinPackSlot, _coinsPackEffect);

    public void ShowSpinRewardAnimation(int rewardCount, bool isAutospin)
    {
        if (isAutospin)
        {
            _slotsWindow.slotWindowIndicators?.ShowSpinButtonIndicator(rewardCount, _slotsWindow, 0, SlotsWindow.ShowSpins);
            return;
        }

        LightCells(ESlot.spin, reel => reel.SpinSlot, _spinEffect);
        AudioController.Instance?.PlayOneShot("spin_slot_start_sfx");
        _slotsWindow.spinButton?.FlyingSpin(_spinAnimation, _rootForAnimation, 1, isFromSlot: true);
        _slotsWindow.slotWindowIndicators?.ShowSpinButtonIndicator(rewardCount, _slotsWindow, 0.75f, SlotsWindow.ShowSpins);
    }

    public void ShowShieldRewardAnimation(bool isAutospin)
    {
        if (isAutospin)
        {
            _gameManager.hudManager?.shields?.SetShields(0, GameManager.account!.shields);
            return;
        }

        LightCells(ESlot.shield, reel => reel.ShieldSlot, _shieldEffect);
        AudioController.Instance?.PlayOneShot("shield_backlight_slot_sfx");
        StartRoutine(FlyShield());
    }

    /// <summary>The symbols of a kind on the line do what they stand for, one after the other.</summary>
    public void ActOut(ESlot symbol)
    {
        if (_symbolActs.ElementAtOrDefault((int)symbol) is not { } act)
        {
            return;
        }

        var delay = 0f;
        foreach (var reel in _slotsWindow.slotMachine.Reels.Where(reel => reel.Target == (int)symbol).OrderBy(reel => reel.Object.LocalPosition.X))
        {
            reel.Perform(act, delay);
            delay += 0.08f;
        }
    }

    /// <summary>One flash at a time.</summary>
    public void ShowSpinButtonFlashEffect(SceneObject buttonTransform)
    {
        if (_flashEffectGO is { IsDestroyed: false } || _spinButtonFlashEffect is null)
        {
            return;
        }

        _flashEffectGO = _spinButtonFlashEffect.Instantiate(buttonTransform);
        AudioController.Instance?.PlayOneShot("spin_energy_sfx");
        DestroyLater(_flashEffectGO, 2);
    }

    private void DestroyLater(SceneObject effect, double seconds) => After(seconds, effect.Destroy);

    private void LightCells(ESlot symbol, Func<SpinerSlotsController, SceneObject?> cell, Template? effect)
    {
        _slotsWindow.skinsController?.Cheer(1.5f);
        var lit = _slotsWindow.slotMachine.Reels.Select(cell).OfType<SceneObject>().ToList();
        foreach (var slot in lit)
        {
            if (effect is not null)
            {
                var light = effect.Instantiate(slot);
                light.SetAsFirstSibling();
                StartRoutine(GoOut(light));
            }

            slot.GetOrAdd<SortingOrder>().Order = LitCellOrder;
        }

        ActOut(symbol);
        _litUntil = Clock.Now + LitSeconds;
        StartRoutine(RemoveSlotsList(lit));
    }

    /// <summary>Not even for a player in a hurry does it turn with the reel.</summary>
    private IEnumerator<Wait> GoOut(SceneObject light)
    {
        yield return WaitOrSpin(2.5);
        light.Destroy();
    }

    /// <summary>For some seconds, or until the next spin: what is shown of the last one would be in its way.</summary>
    private Wait WaitOrSpin(double seconds)
    {
        var end = Clock.Now + seconds;
        return Wait.Until(() => Clock.Now >= end || _slotsWindow.slotMachine.spinnersAreSpinning);
    }

    private IEnumerator<Wait> RemoveSlotsList(List<SceneObject> lit)
    {
        using (_gameManager.turns.Hold(Act.Play, this))
        {
            yield return Wait.Until(() => Clock.Now >= _litUntil);
        }

        foreach (var slot in lit.Where(slot => !slot.IsDestroyed))
        {
            slot.Get<SortingOrder>()?.Destroy();
        }

        _slotsWindow.RewardGettingIsCompleted();
    }

    private IEnumerator<Wait> FlyShield()
    {
        yield return Wait.Seconds(0.5);
        if (_shieldAnimation?.Instantiate(_rootForAnimation) is not { } shield)
        {
            yield break;
        }

        shield.GetOrAdd<SortingOrder>().Order = ShieldOrder;
        shield.LocalScale = Vector2.Zero;
        Tween.Scale(shield, 1, 0.35f).Ease(Ease.OutBack);
        AudioController.Instance?.PlayOneShot("shield_appearance_sfx");
        yield return WaitOrSpin(LitSeconds);
        if (_gameManager.hudManager?.hudAnimations is { } flights)
        {
            flights.SetFlyingShield(shield, isSlotReward: true);
        }
        else
        {
            shield.Destroy();
        }
    }
}
