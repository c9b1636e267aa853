/*
 * Shows the first element of a reward and sends the matching goods flying when it closes. SetData
 * stores the reward and the follow-up action, and Open reads them to fill either the common group
 * (coins, spins) or the potion group, so SetData has to come first. Close starts the flight, then
 * either runs the action or destroys the popup. Without a reward both groups stay transparent and
 * nothing flies.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>One reward of the fuel bar. A tap anywhere closes it and sends the goods to their counter.</summary>
public sealed class FuelBarRewardPopup : Popup
{
    private const int FlyingCoins = 5;
    private const int FlyingPotions = 2;

    private TReward? _reward;

    [FromTemplate] private CanvasGroup _commonRewardGroup = null!;
    [FromTemplate] private CanvasGroup _potionRewardGroup = null!;
    [FromTemplate] private Picture _commonRewardImage = null!;
    [FromTemplate] private Text _coinsRewardAmount = null!;
    [FromTemplate] private Text _spinsRewardAmount = null!;
    [FromTemplate] private Picture _potionRewardImage = null!;
    [FromTemplate] private Text _potionRewardAmount = null!;
    [FromTemplate] private Sprite _coinsSprite = null!;
    [FromTemplate] private Sprite _spinsSprite = null!;
    [FromTemplate] private ProfessorAnimationsController _professorAnimationsController = null!;

    /// <summary>These three by the potion's kind.</summary>
    private SceneObject[] _potionTypeTextsList = [];

    private List<Sprite> _potionSpritesList = [];
    private List<Template> _flyingPotionPrefabs = [];

    /// <summary>
    /// Null means that Close destroys the popup itself; otherwise that is left to the action.
    /// </summary>
    public Action? CloseAction { get; private set; }

    /// <summary>
    /// Further elements of the reward are neither drawn nor flown. Null when no reward was set or
    /// its list is empty, which both users of this property accept.
    /// </summary>
    private TRewardElement? Shown => _reward?.elements.FirstOrDefault();

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Data of another kind leaves the former reward and action in place.
        if (data is FuelBarRewardData given)
        {
            (_reward, CloseAction) = (given.reward, given.onClose);
        }
    }

    public override void Open()
    {
        base.Open();
        AudioController.Instance?.PlayOneShot("sfx_fuelbar_get_reward");
        _professorAnimationsController.PlayRewardAppearanceAnimation();
        SetRewardsData();
    }

    public void OnClick()
    {
        // Close has no such check of its own, so a tap on a popup that isn't open would launch the
        // goods and run the action again.
        if (IsOpen)
        {
            Close();
        }
    }

    public override void Close()
    {
        Close(null);
        FlyGoods();
        if (CloseAction is { } next)
        {
            // Who opened it has more to show in it, or takes it away.
            next();
        }
        else
        {
            DestroyPopup();
        }
    }

    private void SetRewardsData()
    {
        var element = Shown;
        // A null element fails both tests, so both groups go to 0, as they do for a reward type
        // without a picture here.
        _commonRewardGroup.Alpha = element?.type is ERewardElementType.coins or ERewardElementType.spins ? 1 : 0;
        _potionRewardGroup.Alpha = element?.type == ERewardElementType.helpers_food ? 1 : 0;
        // ShowAmount turns on just one label, so one left over from an earlier reward has to go
        // first.
        _coinsRewardAmount.Object.SetActive(false);
        _spinsRewardAmount.Object.SetActive(false);
        switch (element?.type)
        {
            case ERewardElementType.coins:
                ShowAmount(_coinsRewardAmount, _coinsSprite, element.amount);
                break;
            case ERewardElementType.spins:
                ShowAmount(_spinsRewardAmount, _spinsSprite, element.amount);
                break;
            case ERewardElementType.helpers_food:
                _potionRewardAmount.Value = element.amount.ToString("n0", CultureInfo.CurrentCulture);
                // The potion's kind is the index; one beyond the list keeps the present picture.
                _potionRewardImage.Sprite = _potionSpritesList.ElementAtOrDefault(element.id1) ?? _potionRewardImage.Sprite;
                for (var kind = 0; kind < _potionTypeTextsList.Length; kind++)
                {
                    _potionTypeTextsList[kind].SetActive(kind == element.id1);
                }

                break;
        }
    }

    private void ShowAmount(Text label, Sprite picture, long amount)
    {
        _commonRewardImage.Sprite = picture;
        label.Value = "+" + amount.ToString("n0", CultureInfo.CurrentCulture);
        label.Object.SetActive(true);
        // Starts from nothing, so the label pops up to full size 0.4 seconds after the call: 0.1
        // of delay and 0.3 of growth.
        label.Object.LocalScale = Vector2.Zero;
        Tween.Scale(label.Object, 1, 0.3f).Ease(Ease.OutBack).Delay(0.1f);
    }

    private void FlyGoods()
    {
        // If a link in this chain is missing the flight is skipped, and Close carries on
        // regardless.
        if (Shown is not { } element || gameManager is not { windowsManager.slotsWindow: { } slots } gm || gm.GetRootForPopups() is not { } root)
        {
            return;
        }

        var prefabs = Core.Instance.resourceManager.PrefabsData;
        // Clamped before the cast: 3,000,000,000 becomes 2,147,483,647 instead of wrapping to a
        // negative number.
        var amount = (int)Math.Min(element.amount, int.MaxValue);
        switch (element.type)
        {
            case ERewardElementType.coins:
                gm.hudManager?.hudAnimations?.FlyingCoin(
                    prefabs?.coinsPopupRewardPrefab, root, FlyingCoins, new Vector2(1, 0), fromEnergybar: true, needToChangeOrder: false);
                break;
            case ERewardElementType.spins:
                slots.spinButton?.FlyingSpin(prefabs?.spinsPopupRewardPrefab, root, amount, isFromSlot: false);
                slots.slotWindowIndicators?.ShowSpinButtonIndicator(amount, slots, 0.75f, SlotsWindow.ShowSpins);
                break;
            case ERewardElementType.helpers_food:
                slots.helperButton?.FlyingPotion(_flyingPotionPrefabs.ElementAtOrDefault(element.id1), root, FlyingPotions);
                break;
        }
    }
}
