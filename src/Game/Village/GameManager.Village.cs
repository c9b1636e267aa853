namespace Velmora.Game;

/// <summary>Upgrades, repairs and extra upgrades that the player asks for.</summary>
public sealed partial class GameManager
{
    /// <summary>Seconds after which a request counts as lost.</summary>
    private const double LongestAnswer = 10;

    /// <summary>One for each building that the server has not answered for.</summary>
    private readonly Dictionary<int, Routine> _upgradeRequests = [];

    /// <summary>Asks the server for a building's next step. It decides, and its answer starts the show.</summary>
    public void UpgradeBuilding(BuildingBase asked)
    {
        if (asked is not MyBuilding { isCanUpgrade: true } building || !turns.MayUpgrade || account is not { } player)
        {
            return;
        }

        building.isCanUpgrade = false;
        var location = windowsManager!.villageView!.Location!;
        if (building.isExtra && location.IsAllBuildingsComplete())
        {
            var (world, place) = player.ShownLocation;
            if (player.IsPuzzleComplete(world, place))
            {
                building.AllowUpgrade();
            }
            else
            {
                SendUpgrade(building, player.reqExtraBuildingUp);
            }

            return;
        }

        var record = player.buildings[building.BuildingID];
        if (player.viewWorldId >= 0 || (record.level >= player.GetCurrentBuildingsLevelCount() && !record.broken_flag))
        {
            building.AllowUpgrade();
            return;
        }

        ReportUpgrade(player, record);
        SendUpgrade(building, () => player.reqBuildingUp(building.BuildingID));
    }

    /// <summary>The server has answered; what follows is the building's own.</summary>
    public void EndUpgradeRequest(int id)
    {
        if (_upgradeRequests.Remove(id, out var waiting))
        {
            waiting.Stop();
        }
    }

    /// <summary>
    /// The server did not agree: the building can be tapped again, and the player is offered the coins that are missing. If none
    /// are, the building is no longer the one he tapped, and is drawn as it stands.
    /// </summary>
    public void RefuseUpgrade(MyBuilding building, FromWhwre from)
    {
        building.AllowUpgrade();
        var village = windowsManager!.villageView!;
        village.locationController!.CantUpgradeBuildingID = building.BuildingID;
        if (!IsUpgradeAnimation)
        {
            village.Location!.UpdateState();
        }

        if (village.Location!.MissingCoins(building.BuildingID) is > 0 and var missing)
        {
            var product = windowsManager.store?.FindCoins(missing);
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.OutOfCoinsPopup, new OutOfCoinsData(product, isCoins: true, from), true);
        }
    }

    /// <summary>Only steps that the player can pay are worth a report.</summary>
    private void ReportUpgrade(Account player, Account.TBuilding record)
    {
        var level = (int)record.level;
        var isRepair = record.broken_flag && level > 0;
        var price = isRepair ? record.fixPrice.ElementAtOrDefault(level - 1) : record.price.ElementAtOrDefault(level);
        if (player.coins >= (ulong)price)
        {
            player.analyticsLocation(
                player.currentWorldId, player.currentLocationId, record.id, level, IsLastBuildingInLocation(), isPuzzleComplete: false, isRepair);
        }
    }

    private void SendUpgrade(MyBuilding building, Action request)
    {
        var id = building.BuildingID;
        if (building.IsRising)
        {
            return;
        }

        building.HoldPages();
        _upgradeRequests[id] = Start(GiveUp());
        request();

        IEnumerator<Wait> GiveUp()
        {
            yield return Wait.RealSeconds(LongestAnswer);
            Log.Warning($"The server did not answer for building {id} within {LongestAnswer} s; it can be asked for again.");
            ForgetUpgradeRequests();
        }
    }

    /// <summary>What was asked over a connection that is gone will not be answered.</summary>
    private void ForgetUpgradeRequests()
    {
        if (_upgradeRequests.Count == 0)
        {
            return;
        }

        foreach (var (id, waiting) in _upgradeRequests)
        {
            waiting.Stop();
            windowsManager?.villageView?.Location?.myBuildings.ElementAtOrDefault(id)?.AllowUpgrade();
        }

        _upgradeRequests.Clear();
        windowsManager?.villageView?.Location?.UpdateState();
    }
}
