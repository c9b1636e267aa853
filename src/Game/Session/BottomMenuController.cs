/*
 * Keeps one tab selected and in step with the page strip. A tap comes to Choose, which runs
 * ClickOnButton now or leaves it to the turn queue; ClickOnButton asks the WindowsManager to move
 * the strip, and only if that agrees does it report and call ChangeState, which sets the look of
 * the buttons and separators. Blocking runs beside this: _areBlocked keeps the last accepted wish
 * for the whole menu, and islandButtonMustBeActive exempts the village. Init must run before any
 * tap.
 */
namespace Velmora.Game;

/// <summary>The five buttons that choose a page of the strip.</summary>
public sealed class BottomMenuController : Behaviour
{
    private WindowsManager _winManager = null!;
    private GameManager _gm = null!;
    private BottomMenuButtonTypes _currentActiveButton;
    private BottomMenuButtonTypes _previousType;
    private Routine? _swipeToIsland;
    private bool _areBlocked;

    /// <summary>
    /// The numbers are cast to WindowsManager.States and compared with separator indexes, so
    /// changing one changes which page opens.
    /// </summary>
    public enum BottomMenuButtonTypes
    {
        SHOP = 0,
        COLLECTIONS = 1,
        SLOT = 2,
        ISLAND = 3,
        FRIENDS = 4,
    }

    public List<BottomMenuButton> _bottomMenuButtonsList { get; set; } = [];

    /// <summary>Separator i stands between button i and the next.</summary>
    public List<SceneObject> _dividers { get; set; } = [];

    [FromTemplate] public CanvasGroup _canvasGroup { get; set; } = null!;

    /// <summary>Places for badges.</summary>
    public List<NotificationElementStruct> notifications { get; set; } = [];

    /// <summary>A selection is being animated; further taps wait for its end.</summary>
    public bool isClickingOnButtonNow { get; set; }

    /// <summary>Buttons may be unblocked before the primary tutorial is over.</summary>
    public bool canShowActiveAllButtons { get; set; }

    /// <summary>A hint points at the village: its button stays open, and is as shut as the others when the hint has gone.</summary>
    public bool islandButtonMustBeActive
    {
        get;
        set
        {
            field = value;
            // Setting false gives the village the state of the whole menu again; it stays open if
            // that is not blocked.
            Block(BottomMenuButtonTypes.ISLAND, _areBlocked && !value);
        }
    }

    /// <summary>What hints point at the village with.</summary>
    public HintElement? islandButtonPointer { get; set; }

    public void Init(WindowsManager windowsManager, GameManager gm)
    {
        (_winManager, _gm) = (windowsManager, gm);
        foreach (var button in _bottomMenuButtonsList)
        {
            button.Init(this);
        }

        // Lowered before ChangeState, which raises it again if a selection starts.
        isClickingOnButtonNow = false;
        ChangeState(windowsManager.currentState == WindowsManager.States.Village ? BottomMenuButtonTypes.ISLAND : BottomMenuButtonTypes.SLOT);
    }

    /// <summary>The player taps a tab, perhaps before the way is free.</summary>
    public void Choose(BottomMenuButtonTypes type)
    {
        if (!isClickingOnButtonNow)
        {
            ClickOnButton(type);
        }

        // A tap that led nowhere, through an animation or a refusal, is tried again once no
        // selection runs. While the hint's own swipe waits, nothing is queued beside it.
        if (type != _currentActiveButton && _swipeToIsland is not { IsRunning: true })
        {
            _gm.turns.Later(() => ClickOnButton(type), () => !isClickingOnButtonNow);
        }
    }

    public void ClickOnButton(BottomMenuButtonTypes type)
    {
        if (_gm.IsUpgradeAnimation)
        {
            return;
        }

        // A store that cannot be swapped stops the tap before the strip is asked to move.
        if (_winManager.store is { isCanSwap: false } || !_winManager.MoveByButton((WindowsManager.States)type, ignorePopupOpened: false))
        {
            CheckClickOnIslandByHint(type);
            return;
        }

        Report(type);
        ChangeState(type);
    }

    /// <summary>Shows a page as selected; the strip does not move.</summary>
    public void ChangeState(BottomMenuButtonTypes type)
    {
        if (type == _currentActiveButton)
        {
            return;
        }

        // Noted before it is overwritten: the loop animates just the button being left, the rest
        // take their plain look at once.
        _previousType = _currentActiveButton;
        _currentActiveButton = type;
        foreach (var button in _bottomMenuButtonsList)
        {
            if (button.type == type)
            {
                button.SetToSelectedState(needAnim: false);
            }
            else
            {
                button.SetToNotSelectedState(needAnim: button.type == _previousType);
            }
        }

        CheckEnableDividers(type);
    }

    public BottomMenuButtonTypes GetPreviousType() => _previousType;

    public void ShowBottomMenu(bool show)
    {
        _canvasGroup.Show(show);
    }

    public void SetAllButtonsToBlockedState(bool needBlock)
    {
        // Blocking always passes. Unblocking waits for canShowActiveAllButtons or the finished
        // GiftOutOfSpins step, and without an account only the former lets it through.
        if (!needBlock && !canShowActiveAllButtons && GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) != true)
        {
            return;
        }

        _areBlocked = needBlock;
        foreach (var button in _bottomMenuButtonsList)
        {
            Block(button.type, needBlock && !(islandButtonMustBeActive && button.type == BottomMenuButtonTypes.ISLAND));
        }
    }

    /// <summary>
    /// Opens one button without touching _areBlocked, so the next blocking of the menu can shut it
    /// again.
    /// </summary>
    public void SetToActiveStateByType(BottomMenuButtonTypes type) => Block(type, isBlocked: false);

    /// <summary>A tap on the village that a hint asked for is kept until the way is free.</summary>
    public void CheckClickOnIslandByHint(BottomMenuButtonTypes type)
    {
        var hints = _winManager.gameHintsManager;
        if (type != BottomMenuButtonTypes.ISLAND || !hints.canUpgradeAllBuildingsIsActive)
        {
            return;
        }

        hints.ResetSpinsCountForSlot();
        hints.HideCanUpgradeAllBuildingsHint();
        _winManager.slotsWindow?.spinButton?.DisableAutospin();
        // One wait at a time: a second tap replaces the first.
        _swipeToIsland?.Stop();
        _swipeToIsland = StartRoutine(SwipeToIslandByHint());
    }

    public void CheckEnableDividers(BottomMenuButtonTypes type)
    {
        for (var i = 0; i < _dividers.Count; i++)
        {
            // Hides the separators on both sides of the selected button: SLOT is 2, so 1 and 2 go;
            // SHOP is 0, so only 0 goes.
            _dividers[i].SetActive(i != (int)type && i != (int)type - 1);
        }
    }

    private void Block(BottomMenuButtonTypes type, bool isBlocked) =>
        _bottomMenuButtonsList.Find(button => button.type == type)?.SetToBlockedState(isBlocked, type == _currentActiveButton);

    private IEnumerator<Wait> SwipeToIslandByHint()
    {
        // Waits for a free turn, then goes the usual way, so the strip may still refuse.
        yield return Wait.Until(() => _gm.turns.MayChoosePage);
        ClickOnButton(BottomMenuButtonTypes.ISLAND);
    }

    private static void Report(BottomMenuButtonTypes type)
    {
        if (type == BottomMenuButtonTypes.SHOP)
        {
            StorePopup.ReportOpening();
        }

        // FRIENDS has no arm of its own and falls to the last.
        GameManager.account?.analyticsUIButtonStatus(
            type switch
            {
                BottomMenuButtonTypes.SHOP => Account.ButtonPressedType.StoreBtn,
                BottomMenuButtonTypes.COLLECTIONS => Account.ButtonPressedType.CollectionsBtn,
                BottomMenuButtonTypes.SLOT => Account.ButtonPressedType.PlayBtn,
                BottomMenuButtonTypes.ISLAND => Account.ButtonPressedType.IslandBtn,
                _ => Account.ButtonPressedType.FriendsBtn,
            },
            nameof(Account.ButtonPressedStatus.Lobby));
    }
}
