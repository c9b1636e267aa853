namespace Velmora.Game;

/// <summary>The show of an upgrade: the old building goes, work hides its place, the new one springs up.</summary>
public sealed partial class MyBuilding
{
    /// <summary>The building is under a sheet, and its mark with it: the animation draws them again.</summary>
    public bool IsUnderWorks { get; private set; }

    /// <summary>Shows the step to a level, which the account has taken already.</summary>
    /// <param name="stars">Crowns that it earned.</param>
    /// <param name="price">What the counter has lost for it, if anything.</param>
    public void UpgradeBuilding(int level, int stars, long? price)
    {
        if (level < 0 || level >= building.buildingStates.Count)
        {
            Log.Error($"Building cant upgrade to {level} level!");
            AllowUpgrade();
            return;
        }

        isCanUpgrade = false;
        if (level == 0)
        {
            AddFirstStateMark();
            AllowUpgrade();
            return;
        }

        RemoveFirstStateMark();
        Play(Upgrade(level, stars, price));
    }

    /// <summary>Shows the extra upgrade. The piece of the puzzle flies over it.</summary>
    public void UpgradeExtra() => Play(UpgradeExtraBuilding());

    /// <summary>However a show ends, it holds nobody up.</summary>
    private void Play(IEnumerator<Wait> show)
    {
        building.StartRoutine(Watch());

        IEnumerator<Wait> Watch()
        {
            try
            {
                while (show.MoveNext())
                {
                    yield return show.Current;
                }
            }
            finally
            {
                IsUnderWorks = false;
                AllowUpgrade();
            }
        }
    }

    private IEnumerator<Wait> UpgradeExtraBuilding()
    {
        AudioController.Instance?.PlayOneShot("sfx_upgrade_building");
        RemovePuzzleFromBuilding();
        RemoveUpgradeMark();
        Tween.Scale(building.holder, 0, 0.5f).Ease(Ease.InBack);
        StartWorks(buildingLevel);
        windowsManager.villageView!.LastExtraBuildingPosition = building.EffectPos(buildingLevel);
        yield return Wait.Seconds(0.6);
        if (Account.isCurrentLocation())
        {
            SyncBuildings();
        }

        yield return Wait.Seconds(2);
        building.SpawnStar();
        isExtraDone = true;
        UpdateExtraBuilding();
        Unveil();
        yield return Wait.Seconds(0.5);
        EndUpgrade();
    }

    private IEnumerator<Wait> Upgrade(int level, int stars, long? price)
    {
        AudioController.Instance?.PlayOneShot("sfx_upgrade_building");
        RemoveSmokeFromBuilding();
        if (level > 1)
        {
            Tween.Scale(building.holder, 0, 0.5f).Ease(Ease.InBack);
        }

        StartWorks(level);
        yield return Wait.Seconds(level > 1 ? 0.6 : 0.1);
        SyncBuildings();
        windowsManager.gameHintsManager.UpdateBuildingsUpgradeButtons();
        yield return Wait.Seconds(level > 1 ? 2 : 2.4);
        if (stars > 0)
        {
            building.SpawnStar();
        }

        ShowUpgradePriceText(price);
        UpdateExtraBuilding();
        Unveil();
        yield return Wait.Seconds(0.5);
        gameManager.turns.Set(Act.Press, isHeld: false, building);
        windowsManager.gameHintsManager.TryShowHintsAfterUpgradeBuilding();
        yield return Wait.Seconds(0.5);
        EndUpgrade();

        // A place that was finished once is not celebrated again.
        if (windowsManager is { currentState: WindowsManager.States.Village, villageView.NeedBlockInput: false })
        {
            windowsManager.ShowTravelButtonWhenDue();
        }
    }

    /// <summary>What befell the other buildings meanwhile is drawn now.</summary>
    private void EndUpgrade()
    {
        IsUnderWorks = false;
        ShowMarkAgain();
        AllowUpgrade();
        if (!gameManager.IsUpgradeAnimation)
        {
            Location?.UpdateState();
        }
    }

    private void StartWorks(int level)
    {
        IsUnderWorks = true;
        upgradeFixMark?.Object.SetActive(false);
        building.StartWorks(level);
        gameManager.hudManager?.hudAnimations?.PayCoins(building.Object, building.TakeCoin);
    }

    private void Unveil()
    {
        building.Unveil(buildingLevel);
        windowsManager.villageView?.locationController?.Shake(building);
    }

    /// <summary>Takes the account's news without drawing them: the animation does.</summary>
    private void SyncBuildings()
    {
        foreach (var other in Location?.myBuildings ?? [])
        {
            other.Take(Account.buildings[other.BuildingID]);
        }

        SetMarks();
        Location?.SetPuzzle();
        Location?.SpreadMarks();
    }

    private void ShowUpgradePriceText(long? price)
    {
        if (price is { } paid && windowsManager.villageView is { } village && Prefabs?.upgradePricePrefab is { } template)
        {
            var text = template.Instantiate<UpgradePriceElement>(village.Object);
            text.Object.WorldPosition = building.Object.ToWorld(building.MarkPos(buildingLevel));
            text.Show(paid, isRight: text.Object.LocalPosition.X <= 0);
        }
    }
}
