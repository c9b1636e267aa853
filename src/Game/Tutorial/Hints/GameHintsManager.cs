namespace Velmora.Game;

/// <summary>
/// Guides a new player through the first location: to what he can build, from there to the machine when coins run out, and back when
/// he has won some. One hint at a time, and none over a popup or while something moves.
/// </summary>
public sealed partial class GameHintsManager
{
    private HintTypes _currentHint;
    private GameHintsElements hintsElements = null!;
    private WindowsManager windowsManager = null!;
    private GameManager gameManager = null!;
    private bool isSpecialOfferShowed;

    /// <summary>The building pointed at last, with its level: who does not want it now is not asked again.</summary>
    private (int Id, uint Level)? _pointedAt;

    /// <summary>The hint that shows or is about to; others, and popups that can wait, keep back meanwhile.</summary>
    public HintTypes currentHint
    {
        get => _currentHint;
        private set
        {
            _currentHint = value;
            if (value is not (HintTypes.NONE or HintTypes.BUILDING_UPGRADE))
            {
                _pointedAt = null;
            }
        }
    }

    private static Account? Player => GameManager.account;

    private static bool IsInFirstLocation => Player is { currentWorldId: 0, currentLocationId: 0 };

    private bool IsOnSlot => windowsManager.currentState == WindowsManager.States.Slot;

    public void Init(WindowsManager windows, GameManager game)
    {
        (windowsManager, gameManager) = (windows, game);
        hintsElements ??= new GameHintsElements(this, windows);
    }

    public void SetCurrentHintToNone() => currentHint = HintTypes.NONE;

    /// <summary>Whoever comes back begins where there is something to do.</summary>
    public void CheckOpenWindows()
    {
        if (Player is not { launch_counter: > 1 } || CheckHintBlockers(HintTypes.NONE))
        {
            return;
        }

        var page = CheckOutOnCoins() ? WindowsManager.States.Slot : WindowsManager.States.Village;
        if (windowsManager.currentState != page)
        {
            windowsManager.OpenTabByType(page, ignorePopupOpened: false);
        }
    }

    /// <summary>The player comes to the village, perhaps with new coins.</summary>
    public void CheckVillageHints()
    {
        _lowOnCoinsAlreadyShowed = false;
        Leave();
        windowsManager.StartRoutine(ShowVillageHints());

        IEnumerator<Wait> ShowVillageHints()
        {
            yield return Wait.EndOfFrame;
            UpdateBuildingsUpgradeButtons();
            CheckLowOnCoinsCases();
        }
    }

    /// <summary>The player comes to the machine.</summary>
    public void CheckSlotHints()
    {
        Leave();
        if (currentHint == HintTypes.LOW_ON_COINS_B)
        {
            if (!CheckHintBlockers(HintTypes.LOW_ON_COINS_B))
            {
                OpenSpecialOffer();
            }
        }
        else if (!CheckHintBlockers(HintTypes.ENOUGH_COINS))
        {
            CheckEnoughCoinsHint();
        }

        ResetSpinsCountForSlot();
    }

    /// <summary>The spins do not cover the bet: a pack of them is offered, unless a popup has already answered.</summary>
    public void TryShowLowOnSpins()
    {
        if (Player is { } account
            && GameManager.gameSettings?.GetSpinsOffer()?.param1 >= account.level + 1
            && IsOnSlot
            && account.spins < account.comboButton
            && gameManager.uiManager?.IsPopupOpened() != true)
        {
            hintsElements.HideCurrent();
            currentHint = HintTypes.LOW_ON_SPINS;
            OpenSpecialOffer(isDue: true);
        }
    }

    /// <summary>Once in a session, and not on the heels of other news.</summary>
    /// <param name="isDue">The machine has just stopped for want of spins: this is the moment, and there is no other.</param>
    public void OpenSpecialOffer(bool isDue = false)
    {
        if (!isSpecialOfferShowed && gameManager.uiManager is { } popups && (isDue || popups.MayTellNews) && GameManager.gameSettings?.GetCurrentSegmentOffers().Find(offer => offer.so_type == SpecialOfferType.Spins) is { } offer)
        {
            isSpecialOfferShowed = true;
            popups.LetPlay();

            // At once: a press that comes in the same moment would call another popup about the same.
            popups.OpenPopupWithParameters(GameUIEnum.SpecialOfferSpinsPopup, new SpinsPopupData(offer), autoOpen: true);
        }
        else
        {
            SetCurrentHintToNone();
        }
    }

    /// <summary>The player does not want to buy spins: a video brings some, too.</summary>
    public void TryShowExtraSpinPointer()
    {
        if (currentHint is HintTypes.LOW_ON_SPINS or HintTypes.LOW_ON_COINS_B && !hintsElements.ShowExtraSpinPointer())
        {
            SetCurrentHintToNone();
        }
    }

    /// <summary>The player has pressed what the pointer at the extra spins points at.</summary>
    public void TrySetExtraSpinWasClicked() => hintsElements.TrySetExtraSpinWasClicked();

    /// <summary>The tutorial's gift has been taken: whoever can build is shown the way.</summary>
    public void ShowIslandButtonPointerHint()
    {
        if (gameManager.uiManager?.IsPopupOpened() != true && !canUpgradeAllBuildingsIsActive && !CheckOutOnCoins())
        {
            hintsElements.ShowIslandPointer();
        }
    }

    /// <summary>Another page is there: what hung on the last one goes. That coins and spins lack is kept in mind for as long as it is so.</summary>
    private void Leave()
    {
        hintsElements.HideCurrent();
        if (currentHint != HintTypes.LOW_ON_COINS_B || Player is { spins: > 0 } || !CheckOutOnCoins())
        {
            SetCurrentHintToNone();
        }
    }

    /// <summary>Whether a hint must wait.</summary>
    private bool CheckHintBlockers(HintTypes type) =>
        !IsInFirstLocation
        || (currentHint != HintTypes.NONE && currentHint != type)
        || gameManager.turns.IsBusy
        || FUEManager.Instance.IsPlaying()
        || !gameManager.turns.May(Act.Build)
        || gameManager.isAutoSpin;
}
