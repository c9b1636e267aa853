namespace Velmora.Game;

/// <summary>The ways between slot machine, village, attack and raid that lead through a portal.</summary>
public sealed partial class WindowsManager
{
    public void SwitchState(States state, bool isNeedAnim, Action? onComplete)
    {
        if (state == States.Village && currentState is States.Attack or States.Raid)
        {
            // The strike comes first. It ends at the machine, where the player's village is made anew.
            onComplete?.Invoke();
            _gameManager.hudManager?.HideAll();
            bottomMenu?.ShowBottomMenu(false);
            return;
        }

        prevState = currentState;
        currentState = state;
        switch (state)
        {
            case States.Slot:
                DoOpenWithAnim(isDown: true, isNeedAnim, null, () => ArriveAtSlot(onComplete));
                break;
            case States.Village:
                slotsWindow?.spinButton?.DisableAutospin();
                DoOpenWithAnim(isDown: false, isNeedAnim, StartLoadVillage, () =>
                {
                    ArriveAtVillage();
                    onComplete?.Invoke();
                });
                break;
            case States.Attack:
                ShowWorldView(attakView?.Object);
                var target = AttackTransitionAnimation.IsBotCase ? null : GameManager.account!.lastSpinResult.enemy;
                OpenAttackWithAnim(
                    () => ArriveAtTarget(onComplete),
                    Fetch(target?.currentWorldId ?? 0, target?.currentLocationId ?? 0, AttackTransition is { } attack ? attack.CheckIfBundleLoaded : null));
                break;
            case States.Raid:
                ShowWorldView(raidView?.Object);
                var robbed = GameManager.account!.isFueCompleted(Account.GiftOutOfSpins) ? GameManager.account.timeLord : null;
                OpenRaidWithAnim(
                    () => ArriveAtTarget(onComplete),
                    Fetch(robbed?.currentWorldId ?? 0, robbed?.currentLocationId ?? 0, RaidTransition is { } raid ? raid.CheckIfBundleLoaded : null));
                break;
        }
    }

    /// <summary>Plays the portal down to the slot machine or up to the village; without it only the end action runs.</summary>
    /// <param name="OnStart">Runs once the portal covers the screen on the way up.</param>
    public void DoOpenWithAnim(bool isDown, bool isNeedAnim, Action? OnStart, Action? OnComplete)
    {
        if (!isNeedAnim || transitionAnimation is not { } portal)
        {
            OnComplete?.Invoke();
            return;
        }

        ShowTransitionAnimationGO();
        var (world, location) = GameManager.account!.ShownLocation;
        var isCached = Fetch(world, location, portal.CheckIfBundleLoaded);
        if (isDown)
        {
            portal.PlayMoveDownAnimation(OnComplete, isCached);
        }
        else
        {
            portal.PlayMoveUpAnimation(OnStart, OnComplete, isCached);
        }
    }

    public void OpenAttackWithAnim(Action OnComplete, bool isBundleLoaded)
    {
        ShowAttackTransitionGO();
        AttackTransition?.StartTransitionAnimation(OnComplete, isBundleLoaded);
    }

    public void OpenRaidWithAnim(Action OnComplete, bool isBundleLoaded)
    {
        ShowRaidTransitionGO();
        RaidTransition?.StartTransitionAnimation(OnComplete, isBundleLoaded);
    }

    public void ShowTransitionAnimationGO()
    {
        transitionAnimation?.Object.SetActive(true);
        transitionAnimation?.Init(this);
    }

    public void ShowAttackTransitionGO()
    {
        AttackTransition?.Object.SetActive(true);
        AttackTransition?.Init(this);
    }

    public void ShowRaidTransitionGO()
    {
        RaidTransition?.Object.SetActive(true);
        RaidTransition?.Init(this);
    }

    /// <summary>The destination never came: the player is back on the page the portal was opened from.</summary>
    public void ReturnFromPortal()
    {
        var isThere = prevState <= States.Friends && (prevState != States.Village || villageView?.Location is not null);
        var page = isThere ? prevState : States.Slot;
        HideStrikes();
        if (page == States.Village)
        {
            villageView?.Object.SetActive(true);
        }
        else if (WindowOf(page) is { IsOpen: false } window)
        {
            window.OpenWindow();
        }

        bottomMenu?.ShowBottomMenu(true);
        SnapBack(page);
        SetSounds();
        _gameManager.mapWindow?.CloseWindow();
    }

    /// <summary>Back to the machine from an attack or a raid; what it has won flies to the counter.</summary>
    public void LeaveStrike() => SwitchState(States.Slot, isNeedAnim: true, () => slotsWindow?.EndStrike());

    /// <summary>The target's village never came: back to the machine. The server pays the strike by itself.</summary>
    public void ReturnFromStrike()
    {
        AttackTransition?.SendPetAway();
        LeaveStrike();
        Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = new BundlesLoadFailState() });
    }

    /// <summary>Whether a location's bundle is there; when not, it is fetched, and the action says that it has come.</summary>
    private static bool Fetch(int world, int location, Action? arrived)
    {
        var resources = Core.Instance.resourceManager;
        var bundle = resources.GetLocationBundleName(world, location);
        if (resources.IsBundleCached(bundle))
        {
            return true;
        }

        if (arrived is not null)
        {
            resources.LoadBundleImidiatly(bundle, arrived);
        }

        return false;
    }

    /// <summary>The portal covers the screen: behind it the village takes the place of everything else.</summary>
    private void StartLoadVillage()
    {
        // A swipe that was under way, or a choice in the menu, may have led to another page since.
        currentState = States.Village;
        HideStrikes();
        ShowWorldView(villageView?.Object);
        friendsWindow?.CloseWindow();
        collectionsWindow?.CloseWindow();
        store?.CloseWindow();

        // It waits unseen for the map, which does not open any more.
        DestroyWindow<MenuWindow>();
        villageView?.ShowView();
        bottomMenu?.ShowBottomMenu(true);
        bottomMenu?.ChangeState(BottomMenuController.BottomMenuButtonTypes.ISLAND);
    }

    private void ShowWorldView(SceneObject? shown)
    {
        villageView?.Object.SetActive(villageView.Object == shown);
        attakView?.Object.SetActive(attakView.Object == shown);
        raidView?.Object.SetActive(raidView.Object == shown);
        UICamera.Object.LocalPosition = CameraPlace(States.Village);
        if (shown != villageView?.Object)
        {
            _gameManager.hudManager?.HideAll();
        }
    }

    private void HideStrikes()
    {
        attakView?.HideView();
        attakView?.Object.SetActive(false);
        raidView?.HideView();
        raidView?.Object.SetActive(false);
    }

    private void ArriveAtSlot(Action? onComplete)
    {
        AudioController.Instance?.StopLocationSoundtrack();
        AudioController.Instance?.PlayLoopSoundtrackByType(SoundtrackType.Slot);
        HideStrikes();
        villageView?.ShowView();
        villageView?.Object.SetActive(false);
        Place(States.Slot);
        OpenSlotWindow();
        preloadedWindow = slotsWindow;
        prevState = currentState;
        bottomMenu?.ShowBottomMenu(true);
        bottomMenu?.ChangeState(BottomMenuController.BottomMenuButtonTypes.SLOT);
        onComplete?.Invoke();
        RunFUEAction();
        if (_gameManager.isTembricIDreminder)
        {
            _gameManager.uiManager?.AskAtLeisure(GameUIEnum.ConnectViaFacebookPopup);
        }

        ShowWonSymbols(GameManager.account!);
    }

    /// <summary>Tournament symbols won by the attack or raid the player comes from.</summary>
    private void ShowWonSymbols(Account account)
    {
        if (!account.isFueCompleted(Account.GiftOutOfSpins)
            || slotsWindow is not { tournamentButton: not null }
            || account.Take<Account.TSymbols>() is not [_, ..] won)
        {
            return;
        }

        if (Core.Instance.resourceManager.TournamentsData?.GetTournamentByType(account.current_tournament_type) is { } tournament)
        {
            slotsWindow.rewardsController?.ShowTournamentEffectAnimation(tournament, (int)won.Sum(strike => strike.amount));
        }
    }

    private void ArriveAtVillage()
    {
        if (currentState == States.Village)
        {
            ShowTravelButtonWhenDue();
            SetSounds();
        }

        _gameManager.hudManager?.ShowAll();
        slotsWindow?.CloseWindow();
        Place(States.Village);
        preloadedWindow = null;
        prevState = currentState;
        EndDrag();
        villageView?.Welcome();
        gameHintsManager.CheckVillageHints();
    }

    private void ArriveAtTarget(Action? onComplete)
    {
        villageView?.Object.SetActive(false);
        slotsWindow?.CloseWindow();
        bottomMenu?.ShowBottomMenu(false);
        Place(States.Village);
        EndDrag();
        onComplete?.Invoke();
    }
}
