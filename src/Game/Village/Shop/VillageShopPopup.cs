/*
 * Fills the shop's cards from the shown location and turns a tap on one into an upgrade request.
 * Init hands each card its icons, SetData notes whether a reminder led here, and Open refreshes
 * the cards, so SetData has to run before Open for the extra upgrade to be pointed at. A tap comes
 * back from the card to UpgradeBuilding, which passes it to the game manager and closes the shop.
 * FullUpgrade goes round this path and sends its requests straight to the account.
 */
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>The village as a list: what each building looks like now and next, and what that costs.</summary>
public sealed class VillageShopPopup : Popup
{
    /// <summary>
    /// Lets one tap through per opening; only Open resets it.
    /// </summary>
    private bool isClicked;

    /// <summary>A card's place is its building's id.</summary>
    [FromTemplate] private List<VillageShopItem> shopItems = [];

    /// <summary>Shown with the debug panel.</summary>
    [FromTemplate] private SceneObject cheetButton = null!;

    /// <summary>It was opened to point at the extra upgrade.</summary>
    public bool IsFromReminder { get; private set; }

    private MyLocation Location => gameManager!.windowsManager!.villageView!.Location!;

    public override void Init()
    {
        base.Init();
        cheetButton.SetActive(Core.Instance.debugPanel is { Object.IsActive: true });
        var icons = Core.Instance.resourceManager.GraphicData?.VBIcons?.All ?? [];
        // The shorter list sets the limit, so id is a valid index in both.
        for (var id = 0; id < Math.Min(icons.Count, shopItems.Count); id++)
        {
            shopItems[id].Init(gameManager!, icons[id], id, this);
        }
    }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Null or data of another type clears the flag.
        IsFromReminder = data is VillageShopIsFromReminderData { IsFromReminder: true };
    }

    public override void Open()
    {
        isClicked = false;
        gameManager!.hudManager?.ShowTop(true);
        gameManager.hudManager?.coins?.AddToAhead(true);
        base.Open();
        UpdateData();
    }

    public override void Close()
    {
        base.Close();
        gameManager!.hudManager?.ShowAll();
        gameManager.hudManager?.coins?.AddToAhead(false);
        // Ids count from 0, so -1 selects no card.
        gameManager.CurrentSelectedBuildingID = -1;
    }

    public void UpdateData()
    {
        var account = GameManager.account!;
        var (world, location) = account.ShownLocation;
        // A complete puzzle is what tells that the extra upgrade is done; only the extra
        // building's card is given it.
        var isOwned = account.IsPuzzleComplete(world, location);
        foreach (var building in Location.myBuildings)
        {
            shopItems[building.BuildingID].UpdateState(building, Location, isExtraCompleted: building.isExtra && isOwned);
        }
    }

    /// <summary>A card's button.</summary>
    public void UpgradeBuilding(int buildingIndex)
    {
        if (isClicked)
        {
            return;
        }

        isClicked = true;
        if (Location.myBuildings.Find(building => building.BuildingID == buildingIndex) is { } building)
        {
            gameManager!.UpgradeBuilding(building);
            // HoldHud reads IsRising, so it must follow the request; before it, it would see the
            // state from before the tap.
            building.HoldHud();
        }

        Close();
    }

    /// <summary>For a step of the tutorial that pays the upgrade.</summary>
    public void ShowAsPresent(int buildingIndex) => shopItems.ElementAtOrDefault(buildingIndex)?.EnableUpgradeForFreeText();

    /// <summary>The debug panel's button: asks for every step that is missing, each on top of the last.</summary>
    public void FullUpgrade()
    {
        var account = GameManager.account!;
        // A local copy of the packed levels. Each request is sent with the state that the ones
        // before it should lead to, since the loop does not wait for answers.
        var village = account.getDefinedProperty("buildings") is uint word ? word : 0;
        for (var id = 0; id < BuildingsWord.Count; id++)
        {
            if (BuildingsWord.IsBroken(village, id))
            {
                account.reqBuildingUp(id, village);
                // A repair clears the damage and keeps the level, so the loop below starts from
                // the same level. Broken at level 3 with a top of 5 makes three requests: the
                // repair, then levels 4 and 5.
                village = BuildingsWord.With(village, id, BuildingsWord.Level(village, id), isBroken: false);
            }

            for (var level = BuildingsWord.Level(village, id); level < account.GetCurrentBuildingsLevelCount(); level++)
            {
                account.reqBuildingUp(id, village);
                village = BuildingsWord.With(village, id, level + 1, isBroken: false);
            }
        }

        Close();
    }

    public void ClickOnCloseButton()
    {
        // While the tutorial plays, this button does nothing.
        if (!FUEManager.Instance.IsPlaying())
        {
            Close();
        }
    }
}
