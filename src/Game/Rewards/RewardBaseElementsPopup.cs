/*
 * Shows bought or given packs one at a time and sends each to its counter when tapped. SetData
 * copies the list and takes the first pack, and Open shows it or closes at once if there is
 * nothing to show. A tap starts FlyReward, which either goes on to ShowNext while packs remain or
 * plays the farewell and closes the popup. _currentReward is the pack in sight, and _rewardsList
 * holds only those still to come.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>Packs of coins and spins, one after another: each tap sends the one shown to its counter.</summary>
public sealed class RewardBaseElementsPopup : Popup
{
    private List<TReward> _rewardsList = [];
    private TReward? _currentReward;
    private IAPProductBase? _productBase;
    /// <summary>
    /// Set by the first tap and cleared only when the next pack comes up, so further taps during
    /// the flight do not send the same pack twice.
    /// </summary>
    private bool _wasClick;

    [FromTemplate] private Text _coinsTitleText = null!;
    [FromTemplate] private Text _spinsTitleText = null!;
    [FromTemplate] private Picture _rewardImage = null!;
    [FromTemplate] private Text _rewardAmountCoins = null!;
    [FromTemplate] private Text _rewardAmountSpins = null!;
    [FromTemplate] private SceneObject _tapText = null!;
    [FromTemplate] private SceneObject _rewardAmountTR = null!;
    [FromTemplate] private SceneObject _flyAnimationSpawnTransform = null!;
    [FromTemplate] private ProfessorAnimationsController _professorAnimationsController = null!;

    /// <summary>What a pack looks like when no offer names a picture.</summary>
    [FromTemplate] private Sprite _coinsPack = null!;

    [FromTemplate] private Sprite _spinsPack = null!;

    private IReadOnlyList<Sprite> _rewardIcons = [];

    /// <summary>
    /// Only the first element of a reward is shown and sent. It is null when no reward is left or
    /// the reward has no elements.
    /// </summary>
    private TRewardElement? Shown => _currentReward?.elements.FirstOrDefault();

    private HUDManager? Hud => gameManager?.hudManager;

    public override void Init()
    {
        base.Init();
        var own = Core.Instance.resourceManager.PacksData?.rewardSprites ?? [];
        // For each offer icon a sprite of the same name from the packs data is preferred, and the
        // offer's own icon is the fallback. Folders are ignored, so "a/pack" and "b/pack" count as
        // the same picture.
        _rewardIcons = [.. (gameManager?.windowsManager?.store?.GetOfferIcons() ?? []).Select(icon => own.Find(better => NameOf(better) == NameOf(icon)) ?? icon)];
    }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        if (data is RewardBaseElementsData given)
        {
            (_rewardsList, _productBase) = ([.. given.rewards], given.productBase);
            TakeNext();
        }
    }

    public override void Open()
    {
        base.Open();
        // An empty list, a first reward without elements, or data of another type ends here,
        // before ShowRewards reads the element.
        if (Shown is null)
        {
            Close();
            return;
        }

        _professorAnimationsController.PlayRewardAppearanceAnimation();
        ShowRewards();
    }

    /// <summary>Anywhere on the popup.</summary>
    public void OnClick()
    {
        if (!_wasClick && Shown is not null)
        {
            _wasClick = true;
            _tapText.SetActive(false);
            StartRoutine(FlyReward(Shown));
        }
    }

    /// <summary>Offers name their pictures without the folder.</summary>
    private static string NameOf(Sprite picture) => picture.Name[(picture.Name.LastIndexOf('/') + 1)..];

    /// <summary>
    /// Moves the head of the list into _currentReward. On an empty list it sets null, which Shown
    /// passes on as nothing to show.
    /// </summary>
    private void TakeNext()
    {
        _currentReward = _rewardsList.FirstOrDefault();
        if (_currentReward is not null)
        {
            _rewardsList.RemoveAt(0);
        }
    }

    private void ShowRewards()
    {
        var element = Shown!;
        var isSpins = element.type == ERewardElementType.spins;
        // The picture's name depends on the product. The Spins offer must be matched before the
        // general one, because it keeps its picture in item1, while other special offers keep
        // spins in item2 and coins in item1. No product gives an empty name and so the default
        // pack.
        var asset = _productBase switch
        {
            StoreOffer offer => offer.asset_name.Replace("_large", "", StringComparison.Ordinal),
            SpecialOffer { so_type: SpecialOfferType.Spins } offer => offer.item1_asset_name,
            SpecialOffer offer => isSpins ? offer.item2_asset_name : offer.item1_asset_name,
            _ => "",
        };
        _rewardImage.Sprite = _rewardIcons.FirstOrDefault(icon => NameOf(icon) == asset)
            ?? (isSpins ? _spinsPack : _coinsPack);
        // A store offer's title uses the full asset name although its picture uses the shortened
        // one: "x_large" looks for the picture "x" but the text "StorePackages.x_large".
        var key = "StorePackages." + (_productBase is StoreOffer whole ? whole.asset_name : asset);
        // Without a picture name, or without a text in the present language, the title falls back
        // to the plain one for coins or spins.
        if (asset.Length == 0 || !Stage.Texts.Has(key, "UI", Stage.Texts.Language))
        {
            key = isSpins ? "RewardBaseElements.Spins" : "RewardBaseElements.Coins";
        }

        var title = isSpins ? _spinsTitleText : _coinsTitleText;
        title.Value = Stage.Texts.Get(key);
        _spinsTitleText.Object.SetActive(isSpins);
        _coinsTitleText.Object.SetActive(!isSpins);
        _rewardAmountSpins.Object.SetActive(isSpins);
        _rewardAmountCoins.Object.SetActive(!isSpins);
        var amount = isSpins ? _rewardAmountSpins : _rewardAmountCoins;
        var format = isSpins ? "0" : "n0";
        Tween.Number(amount.Object, 0, element.amount, 0.6f, value => amount.Value = "+" + value.ToString(format, CultureInfo.CurrentCulture)).Ease(Ease.OutCubic);
        Stage.System<Effects>().Play("effects/burst", _rewardImage.Object);
    }

    private IEnumerator<Wait> FlyReward(TRewardElement element)
    {
        var isSpins = element.type == ERewardElementType.spins;
        Tween.PunchScale(_rewardImage.Object, 0.2f, 0.35f, 4);
        AudioController.Instance?.PlayOneShot("sfx_bonus_reward");
        Hud?.SendToCounter(element.type, element.amount, _flyAnimationSpawnTransform, new Vector2(1, 0), needToChangeOrder: true);
        // The counter gets its time to take the flying goods before it is put back from the front,
        // and only then does the next pack or the farewell begin.
        yield return Wait.Seconds(2.5);
        if (isSpins)
        {
            Hud?.ShowMenuButtonAhead(false);
        }
        else
        {
            Hud?.coins?.AddToAhead(false);
        }

        if (_rewardsList.Count > 0)
        {
            StartRoutine(ShowNext());
            yield break;
        }

        Stage.System<Effects>().Play("effects/stars", _flyAnimationSpawnTransform);
        Shrink();
        _professorAnimationsController.PlayRewardDisappearanceAnimation();
        yield return Wait.Seconds(0.75);
        Close();
    }

    /// <summary>
    /// The wait equals the shrinking time, so picture and text change while they are at zero size.
    /// TakeNext must come before ShowRewards, which reads the new current reward, and the two
    /// tweens at the end bring picture and amount back to full size.
    /// </summary>
    private IEnumerator<Wait> ShowNext()
    {
        Shrink();
        yield return Wait.Seconds(0.15);
        TakeNext();
        ResetToDefValues();
        ShowRewards();
        Tween.Scale(_rewardImage.Object, 1, 0.15f).Ease(Ease.OutBack);
        Tween.Scale(_rewardAmountTR, 1, 0.15f).Ease(Ease.OutBack);
    }

    private void Shrink()
    {
        Tween.Scale(_rewardImage.Object, 0, 0.15f).Ease(Ease.InBack);
        Tween.Scale(_rewardAmountTR, 0, 0.15f).Ease(Ease.InBack);
    }

    private void ResetToDefValues()
    {
        _tapText.SetActive(true);
        _wasClick = false;
    }
}
