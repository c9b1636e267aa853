/*
 * Draws one building's card and passes its taps on to the shop popup. Init ties the card to a
 * building id and its icons and must come before UpdateState, which the popup calls at each
 * refresh. UpdateState boils level, damage and extra upgrade down to a single Offer, and the
 * pictures and the button follow from that. Between refreshes, news of the coins only recolours
 * the price.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>One building's card in the village shop.</summary>
public sealed class VillageShopItem : Behaviour
{
    private GameManager _gameManager = null!;
    private VillageShopPopup shopPopup = null!;
    private VillageIcons _icons = null!;
    /// <summary>
    /// Building id, used for the price, the selection, the tick and the tap alike.
    /// </summary>
    private int _id;

    /// <summary>One for each level; the last goes where buildings have fewer.</summary>
    [FromTemplate] private List<SceneObject> crownsIcons = [];

    /// <summary>Their dark places, in the same order.</summary>
    [FromTemplate] private List<SceneObject> _crownPlaces = [];

    [FromTemplate] private SceneObject _extraCrown = null!;
    [FromTemplate] private SceneObject _extraCrownCore = null!;

    /// <summary>Now and next, side by side.</summary>
    [FromTemplate] private SceneObject UpgradeImagesGroup = null!;

    /// <summary>One picture of what stands, or will stand.</summary>
    [FromTemplate] private SceneObject CompleteImagesGroup = null!;

    [FromTemplate] private Picture _currentStateImage = null!;
    [FromTemplate] private Picture _nextStateImage = null!;
    [FromTemplate] private Picture _finalStateImage = null!;
    [FromTemplate] private SceneObject _finalStageGlow = null!;
    [FromTemplate] private SceneObject _checkUpgradeTransform = null!;
    [FromTemplate] private Button _buyBtn = null!;
    [FromTemplate] private Picture _buyFace = null!;
    [FromTemplate] private Text _buyButtonText = null!;
    [FromTemplate] private SceneObject _priceGroup = null!;
    [FromTemplate] private Text price = null!;
    [FromTemplate] private SceneObject _updateForFreeText = null!;
    [FromTemplate] private SceneObject _buttonHighlight = null!;
    [FromTemplate] private SceneObject _completeObject = null!;
    [FromTemplate] private Picture _itemImage = null!;
    [FromTemplate] private Sprite _greyButton = null!;
    [FromTemplate] private SKColor _selectedCardColor;
    [FromTemplate] private SKColor _completedCardColor;

    /// <summary>The price while the player's coins do not cover it.</summary>
    [FromTemplate] private SKColor _missing;

    /// <summary>
    /// Kept from the last ShowButton, so that a change of coins can recolour the price without a
    /// full refresh; zero when there is nothing to pay.
    /// </summary>
    private int _cost;

    /// <summary>
    /// Worked out afresh in each UpdateState and not stored.
    /// </summary>
    private enum Offer
    {
        /// <summary>Nothing more to have.</summary>
        None,
        Buy,
        /// <summary>
        /// A further level, or the extra upgrade once all buildings are complete.
        /// </summary>
        Upgrade,

        /// <summary>Comes once all buildings stand.</summary>
        Locked,
        Repair,
    }

    public void Init(GameManager gameManager, VillageIcons icons, int id, VillageShopPopup popup)
    {
        (_gameManager, _icons, _id, shopPopup) = (gameManager, icons, id, popup);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_COINS, this, (_, _) => TintPrice());
    }

    public void UpdateState(MyBuilding building, MyLocation location, bool isExtraCompleted)
    {
        var level = building.buildingLevel;
        var isFinished = level >= MyLocation.TopLevel;
        // The order decides. Damage comes first, so a broken building at level 3 offers a repair
        // even where the extra upgrade is done, while level 0 is never a repair. The extra
        // building at its top level is Locked until the others are complete too; another building
        // at its top level has nothing left to offer.
        var offer = building.isBroken && level > 0 ? Offer.Repair
            : isExtraCompleted ? Offer.None
            : building.isExtra && isFinished ? location.IsAllBuildingsComplete() ? Offer.Upgrade : Offer.Locked
            : isFinished ? Offer.None
            : level == 0 ? Offer.Buy
            : Offer.Upgrade;
        ShowCrowns(level, MyLocation.TopLevel, building.isExtra, isExtraCompleted);
        ShowPictures(offer, level, isFinished, isExtraCompleted);
        ShowButton(offer, location.NextPrice(_id));
        var isSelected = _gameManager.CurrentSelectedBuildingID == _id || (shopPopup.IsFromReminder && building.isExtra);
        // The highlight needs something to buy and a turn that allows hints; the selected colour
        // below needs neither.
        _buttonHighlight.SetActive(isSelected && offer != Offer.None && _gameManager.turns.May(Act.Hint));
        // Selection wins over the completed colour.
        if (isSelected)
        {
            _itemImage.Color = _selectedCardColor;
        }
        else if (offer == Offer.None)
        {
            _itemImage.Color = _completedCardColor;
        }

        // TakeTick clears the mark as it answers, so a second refresh does not play the tick
        // again.
        if (location.TakeTick(_id))
        {
            ShowCheckAnimation(level);
        }
    }

    public void ClickOnBuyButton()
    {
        if (TutorialInteractingElement.Lets(_buyBtn.Object.Get<TutorialInteractingElement>()))
        {
            shopPopup.UpgradeBuilding(_id);
        }
    }

    /// <summary>For a step of the tutorial that pays the upgrade.</summary>
    public void EnableUpgradeForFreeText()
    {
        _updateForFreeText.SetActive(true);
        _priceGroup.SetActive(false);
        _buyButtonText.Object.SetActive(false);
    }

    private void ShowCrowns(int level, int top, bool isExtra, bool isExtraCompleted)
    {
        // Index 0 stands for level 1. With five crowns, a top level of 4 and a building at level
        // 2, four places show and two crowns are lit.
        for (var i = 0; i < crownsIcons.Count; i++)
        {
            _crownPlaces[i].SetActive(i < top);
            crownsIcons[i].SetActive(i < Math.Min(level, top));
        }

        _extraCrown.SetActive(isExtra);
        _extraCrownCore.SetActive(isExtraCompleted);
    }

    private void ShowPictures(Offer offer, int level, bool isFinished, bool isExtraCompleted)
    {
        var now = Icon(level);
        // Past the top level there is no further level picture, so the extra look stands as the
        // next one.
        var next = isFinished ? _icons.ExtraBuilding : Icon(level + 1);
        var isStep = offer is Offer.Upgrade or Offer.Locked;
        UpgradeImagesGroup.SetActive(isStep);
        CompleteImagesGroup.SetActive(!isStep);
        Show(_currentStateImage, now);
        Show(_nextStateImage, next);
        // An unbuilt plot has no present look, so Buy shows level 1; a repair shows the level that
        // stands, or the extra look once that is owned.
        Show(_finalStateImage, isExtraCompleted ? _icons.ExtraBuilding : offer == Offer.Buy ? next : now);
        _finalStageGlow.SetActive(offer == Offer.None);
    }

    private void ShowButton(Offer offer, int? cost)
    {
        _buyBtn.Object.SetActive(offer != Offer.None);
        _completeObject.SetActive(offer == Offer.None);
        // A locked card keeps its button in sight, but grey, dead and without a price.
        _buyBtn.Interactable = offer != Offer.Locked;
        _priceGroup.SetActive(offer != Offer.Locked);
        if (offer == Offer.Locked)
        {
            _buyFace.Sprite = _greyButton;
        }

        _buyButtonText.Key = offer switch
        {
            Offer.Buy => "UI/IslandStorePopup.Button.Buy",
            Offer.Locked => "UI/IslandStorePopup.Extra",
            Offer.Repair => "UI/IslandStorePopup.Fix",
            _ => "UI/IslandStorePopup.Button.Upgrade",
        };
        _cost = cost ?? 0;
        price.Value = _cost.ToString("n0", CultureInfo.CurrentCulture);
        TintPrice();
    }

    /// <summary>
    /// Coins equal to the price are enough: 500 for 500 is white. Without an account the comparison
    /// with null is false, which gives the missing colour.
    /// </summary>
    private void TintPrice() => price.Color = GameManager.account?.coins >= (ulong)_cost ? SKColors.White : _missing;

    /// <summary>The building upgraded last gets a tick.</summary>
    private void ShowCheckAnimation(int level)
    {
        // With five icons the tick appears for levels 1 to 4 but not for 5; TakeTick has used up
        // the mark either way.
        if (level < _icons.BuildingIcons.Count)
        {
            _checkUpgradeTransform.SetActive(true);
            // Starts at scale zero, so nothing is seen until the delayed tween makes it grow.
            _checkUpgradeTransform.LocalScale = default;
            After(0.25, () => Tween.Scale(_checkUpgradeTransform, 1, 0.5f).Ease(Ease.OutBack));
        }
    }

    /// <summary>Small buildings come nearer, to be seen as well as the tall ones.</summary>
    private static void Show(Picture picture, Sprite? sprite)
    {
        const float FullHeight = 160;
        const float Nearest = 1.75f;
        picture.Sprite = sprite;
        if (sprite is not null)
        {
            // The sprite's source height in the picture's units, before LocalScale. A height of 80
            // would give 2 and is capped at 1.75; 100 gives 1.6; 200 gives 0.8, so tall buildings
            // shrink to fit.
            var height = sprite.Source.Height / sprite.Scale * picture.Object.Size.Y / sprite.Size.Y;
            picture.Object.LocalScale = new Vector2(Math.Min(Nearest, FullHeight / height));
        }
    }

    /// <summary>
    /// Level 1 is at index 0. Level 0 asks for index -1 and, like a level past the end, gives null,
    /// which Show takes as an empty picture.
    /// </summary>
    private Sprite? Icon(int level) => _icons.BuildingIcons.ElementAtOrDefault(level - 1);
}
