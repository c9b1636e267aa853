/*
 * Carries the player from page to page by sliding the strip and the camera together. A move sets
 * currentState, opens the destination's window and holds Act.Strip, so that no second move starts
 * meanwhile. When the strip's tween ends, EndMove lets the window finish opening and calls
 * CompleteMovement, which closes the other pages, runs what belongs to the arrival and releases
 * the hold. Until then prevState still names the page that was left.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Moves of the strip from page to page.</summary>
public sealed partial class WindowsManager
{
    private const float MoveTime = 0.15f;

    /// <summary>
    /// Set from the start of a move by button until CompleteMovement; CheckMoveNow reads it.
    /// </summary>
    private IDisposable? _move;
    private IDisposable? _drag;
    /// <summary>
    /// The window whose CompleteOpening is due at the end of the move; null on the way to the
    /// village, which has none.
    /// </summary>
    private Window? preloadedWindow;
    private Action? FUEAction;

    /// <summary>The page shown, or being moved to.</summary>
    public States currentState { get; private set; } = States.Slot;

    /// <summary>The page shown before the current move.</summary>
    public States prevState { get; private set; } = States.Slot;

    /// <summary>A swipe is in progress.</summary>
    public bool isOnValueChange => _drag is not null;

    public bool CheckMoveNow() => _move is not null;

    /// <summary>The finger has let go of the strip, or is meant for something else.</summary>
    public void EndDrag()
    {
        _drag?.Dispose();
        _drag = null;
    }

    /// <summary>Moves the strip to a page. False when something forbids it; nothing has happened then.</summary>
    public bool MoveByButton(States state, bool ignorePopupOpened)
    {
        // The flag only passes over what makes the session busy, such as a popup. A hold on
        // Act.Move or Act.Strip refuses all the same, and so does a move that is still under way.
        if (!turns.MayMove(ignorePopupOpened))
        {
            return false;
        }

        // Has to be set before PreparePage, which reads it to decide on the village's travel
        // button.
        currentState = state;
        SetScroll(collectionsWindow?.scrollRect1, false);
        PreparePage(state);
        _move = turns.Hold(Act.Strip, this);
        if (currentState != prevState)
        {
            AudioController.Instance?.PlayOneShot("sfx_swipe_windows");
        }

        // Only the strip's tween reports the end; the camera's takes the same time and needs no
        // callback.
        Tween.MoveLocal(slotsRoot, new Vector2(StripX(state), 0), MoveTime).OnComplete(EndMove);
        Tween.MoveLocal(UICamera.Object, CameraPlace(state), MoveTime);
        return true;
    }

    /// <summary>Opens a page for other parts of the game. When the strip may not move, page and menu stay as they are.</summary>
    public void OpenTabByType(States state, bool ignorePopupOpened)
    {
        if (MoveByButton(state, ignorePopupOpened))
        {
            // The cast goes by number, so a page and its menu button must have equal values in
            // both enums.
            bottomMenu?.ChangeState((BottomMenuController.BottomMenuButtonTypes)state);
        }
    }

    public void CompleteMovement()
    {
        test = 0;
        dir = Direction.NAN;
        EndDrag();
        try
        {
            SetScrolls(true);
            CloseUnseenPages();
            if (currentState != prevState)
            {
                if (prevState == States.Bank)
                {
                    _gameManager.uiManager?.AskAtLeisure(GameUIEnum.FreeCoinsPopup, Core.Instance.ADSController.placementsManager.CheckExitFromShopADS);
                }

                // Leaving is reported before arriving, and prevState is overwritten last because
                // the steps above still need the page that was left.
                SendCloseWindowAnalytics(prevState);
                Arrive(currentState);
                SendOpenWindowAnalytics(currentState);
                prevState = currentState;
            }

            SetSounds();
        }
        finally
        {
            // Released even when a step above throws; a hold left behind would make MayMove refuse
            // every later move.
            moveToRight = moveToLeft = false;
            _move?.Dispose();
            _move = null;
        }

        if (_gameManager.IsUpgradeAnimation)
        {
            villageView?.EndUpgrades();
        }
    }

    /// <summary>Ends a swipe that may not lead anywhere: everything goes back to the page it began on.</summary>
    public void SnapBack(States page)
    {
        EndDrag();
        // With both equal, CompleteMovement takes it for no change of page: it tidies up, but
        // reports nothing and skips the arrival.
        currentState = prevState = page;
        bottomMenu?.ChangeState((BottomMenuController.BottomMenuButtonTypes)page);
        preloadedWindow = WindowOf(page);
        Place(page);
        CompleteMovement();
    }

    public void SetFUEAction(Action action) => FUEAction = action;

    public void DisableFUEAction() => FUEAction = null;

    private static void SetScroll(ScrollView? scroll, bool enabled)
    {
        if (scroll is not null)
        {
            scroll.Enabled = enabled;
        }
    }

    private void SetScrolls(bool enabled)
    {
        SetScroll(friendsWindow?.scrollRect, enabled);
        store?.SetScrollsEnabled(enabled);
        // Switching off reaches all scrolls. Switching on leaves out the collections while their
        // animation is still due.
        if (!enabled || collectionsWindow is not { isNeedAnim: true })
        {
            SetScroll(collectionsWindow?.scrollRect1, enabled);
        }
    }

    /// <summary>
    /// The slot machine's page lies at 0. The page numbered one lower puts the strip at +PageStep,
    /// the one numbered one higher at -PageStep; pages beyond Friends leave it at 0.
    /// </summary>
    private float StripX(States page) => page <= States.Friends ? PageStep * ((int)States.Slot - (int)page) : 0;

    /// <summary>
    /// X is 0 at the village and grows by CamConst with each page number; the camera's other
    /// coordinates stay as they are.
    /// </summary>
    private Vector2 CameraPlace(States page) =>
        UICamera.Object.LocalPosition with { X = page <= States.Friends ? CamConst * ((int)page - (int)States.Village) : 0 };

    /// <summary>Puts strip and camera to a page at once.</summary>
    private void Place(States page)
    {
        // A tween still running would drag strip or camera away again from the place set below.
        Tween.Kill(slotsRoot);
        Tween.Kill(UICamera.Object);
        slotsRoot.LocalPosition = new Vector2(StripX(page), 0);
        UICamera.Object.LocalPosition = CameraPlace(page);
    }

    private Window? WindowOf(States page) => page switch
    {
        States.Bank => store,
        States.Collections => collectionsWindow,
        States.Slot => slotsWindow,
        States.Friends => friendsWindow,
        _ => null,
    };

    private void PreparePage(States state)
    {
        var hud = _gameManager.hudManager;
        switch (state)
        {
            case States.Bank or States.Collections or States.Slot or States.Friends:
                hud?.HideTravelButton();
                hud?.ShowBottom(false);
                if (WindowOf(state) is { } window)
                {
                    Prepare(window);
                }

                // A lesson that is already playing is not disturbed by another.
                if (state == States.Slot && !FUEManager.Instance.IsPlaying())
                {
                    FUEManager.Instance.FUESettings.StartCollectionsTutorial();
                    FUEManager.Instance.FUESettings.StartFuelbarTutorial();
                }

                break;
            case States.Village:
                preloadedWindow = null;
                villageView?.Object.SetActive(true);
                // Only a village without a location is built up; otherwise switching its object on
                // is enough.
                if (villageView is { Location: null })
                {
                    villageView.ShowView();
                }

                if (FUEManager.Instance.ElementsManager.Cutscene is null)
                {
                    hud?.ShowAll();
                    hud?.CheckCoinsForAd();
                }

                // While another page is still the current one, the travel button is left as it is.
                if (currentState == States.Village)
                {
                    ShowTravelButtonWhenDue();
                }

                slotsWindow?.spinButton?.DisableAutospin();
                break;
        }
    }

    /// <summary>The counters and buttons that belong to the page shown.</summary>
    public void ShowHud()
    {
        if (currentState == States.Village)
        {
            _gameManager.hudManager?.ShowAll();
            ShowTravelButtonWhenDue();
        }
        else
        {
            _gameManager.hudManager?.ShowTop(true);
        }
    }

    /// <summary>In the village: onward from a finished location, home from a visited one.</summary>
    public void ShowTravelButtonWhenDue()
    {
        var hud = _gameManager.hudManager;
        // Without a location the comparison yields false, so the button is hidden unless another
        // world is being viewed.
        if (GameManager.account is { viewWorldId: >= 0 } || villageView?.Location?.IsAllBuildingsComplete() == true)
        {
            hud?.ShowTravelButton();
        }
        else
        {
            hud?.HideTravelButton();
        }
    }

    /// <summary>Opens a page's window ahead of the move that brings it into view. The page left behind stays until the move has ended.</summary>
    private void Prepare(Window window)
    {
        // Noted even when the window is open already, so that its CompleteOpening still runs after
        // the move.
        preloadedWindow = window;
        if (!window.IsOpen)
        {
            window.OpenWindow();
        }
    }

    /// <summary>
    /// Two separate attempts: a window that fails to finish its opening must not keep
    /// CompleteMovement from releasing the strip.
    /// </summary>
    private void EndMove()
    {
        try
        {
            if (preloadedWindow is { IsOpen: true } window)
            {
                window.CompleteOpening();
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The page {currentState} could not finish its opening and stays as it is");
        }

        try
        {
            CompleteMovement();
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The move to {currentState} could not be completed");
        }
    }

    /// <summary>Pages that were only passed or peeked at close like the one that was left.</summary>
    private void CloseUnseenPages()
    {
        for (var page = States.Bank; page <= States.Friends; page++)
        {
            if (page != currentState && WindowOf(page) is { IsOpen: true } window)
            {
                window.CloseWindow();
            }
        }

        // The village has no Window, so the loop passes it by and its object is switched off here.
        if (currentState != States.Village)
        {
            villageView?.Object.SetActive(false);
        }
    }

    private void Arrive(States page)
    {
        switch (page)
        {
            case States.Collections:
                collectionsWindow?.CheckCollectionsFUE();
                break;
            case States.Village:
                gameHintsManager.CheckVillageHints();
                break;
            case States.Slot:
                gameHintsManager.CheckSlotHints();
                slotsWindow?.helperButton?.TryShowCurrentHelperPotionCloud();
                RunFUEAction();
                break;
        }
    }

    private void RunFUEAction()
    {
        // Outside a tutorial the action is kept, and waits for a later arrival at the slot
        // machine.
        if (FUEManager.Instance.IsPlaying() && FUEAction is { } action)
        {
            // Cleared before the call, so that the action can set its successor without losing it.
            FUEAction = null;
            action();
        }
    }
}
