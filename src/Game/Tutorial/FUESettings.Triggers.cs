using Velmora.GameData;

namespace Velmora.Game;

/// <summary>Tutorials outside the chain: each comes when the player first meets what it is about.</summary>
public sealed partial class FUESettings
{
    /// <summary>The player has found the collections' page by himself.</summary>
    private bool _collectionsWasOpened;

    private Routine? _collectionsWait;

    /// <summary>The player is where the tutorial's first steps would lead him.</summary>
    public bool CheckTutorialNotTriggeretStart(FUETypes type) => type == FUETypes.CollectionCards && _collectionsWasOpened;

    public void StartCollectionsTutorial()
    {
        if (GameManager.account is { currentLocationId: 3 })
        {
            StartCollectionsFUE();
        }
    }

    /// <summary>An early statue is reason enough.</summary>
    public bool CanShowCollectionsTutorialByCards() =>
        GameManager.account is { currentWorldId: 0, currentLocationId: <= 2 } account
        && GiftPopupIsShowed()
        && account.collections.Exists(pack => pack.cards.Exists(statue => statue.amount > 0));

    public void CheckCollectionsTutorialByCards(bool fromCollectionsWindow, bool needWait)
    {
        if (!CanShowCollectionsTutorialByCards() || IsDone(FUETypes.CollectionCards))
        {
            return;
        }

        if (needWait)
        {
            // Every spin asks again.
            _collectionsWait?.Stop();
            _collectionsWait = manager.StartRoutine(Start());
        }
        else
        {
            StartCollectionsFUE(fromCollectionsWindow);
        }

        IEnumerator<Wait> Start()
        {
            yield return Wait.Until(() => manager.gm is { IsBlockInput: false, isAutoSpin: false });
            StartCollectionsFUE(fromCollectionsWindow);
        }
    }

    public void StartFuelbarTutorial()
    {
        if (GameManager.account?.level + 1 >= GameManager.gameSettings?.level_main_fuel_bar)
        {
            manager.StartFUE(FUETypes.Fuelbar);
        }
    }

    public void ShowChangeTargetFUE()
    {
        if (IsDone(FUETypes.Attack) && IsDone(FUETypes.IslandReturn))
        {
            manager.StartFUE(FUETypes.ChangeTarget);
        }
    }

    /// <summary>Whether the machine shows the tutorial's raid target, whose riches are settled with the first question.</summary>
    public bool CheckShowFUETimeLord()
    {
        if (IsDone(FUETypes.Attack) && (IsDone(FUETypes.Raid) || Account.fue_last_check_point_stage > 1))
        {
            return false;
        }

        if (raidFUECoinsValue == 0)
        {
            raidFUECoinsValue = Random.Shared.Next((int)TutorialRaidPrize.Least, (int)TutorialRaidPrize.Most + 1);
        }

        return true;
    }

    private void StartCollectionsFUE(bool isThere = false)
    {
        if (!IsDone(FUETypes.CollectionCards) && Account.collections is [{ cards: [{ amount: 0 }, ..] }, ..])
        {
            Account.reqAddFUEStatue();
        }

        _collectionsWasOpened = isThere;
        manager.StartFUE(FUETypes.CollectionCards);
        _collectionsWasOpened = false;
    }
}
