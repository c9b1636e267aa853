/*
 * Shows the menu's entries and carries out the one that is tapped. Init binds each named entry to
 * an action. Entries that lead to a page store it in goToState and call CloseWindow, whose closing
 * animation ends by destroying the window and calling GoOn, which opens the page. The map, the
 * daily bonus and the village shop close at once through Hide instead and open their own target.
 * While open, the window listens to the notification controller and redraws its badges on each
 * update.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>The menu: every place of the game, with badges where there is news. It goes to the chosen place once it has closed.</summary>
public sealed class MenuWindow : Window
{
    /// <summary>
    /// The controller that was subscribed to, kept so that StopListening unsubscribes from that
    /// same one.
    /// </summary>
    private NotificationController? _news;
    /// <summary>
    /// Set as soon as closing starts. It stops a second close and makes the entries ignore taps
    /// while the panel shrinks.
    /// </summary>
    private bool _isClosing;

    /// <summary>
    /// None means that closing leads nowhere, which is also the value after GoOn has used the
    /// choice.
    /// </summary>
    public enum GoTo
    {
        None = 0,
        Island = 1,
        Bank = 2,
        Slot = 3,
        Collections = 4,
        Friends = 5,
    }

    public List<Notification> notifications { get; set; } = [];

    /// <summary>What signing in to an account brings.</summary>
    public Text? coinsText { get; set; }

    public Text? spinsText { get; set; }

    public SceneObject? facebookGroup { get; set; }

    [FromTemplate] public SceneObject _menuPanelTransform { get; set; } = null!;

    /// <summary>On the map: a video pays for the way back to an unfinished location.</summary>
    public ADSIcon? _travelBackADSIcon { get; set; }

    /// <summary>A tap outside the panel closes the menu.</summary>
    public Button? shade { get; set; }

    /// <summary>The page to open once the menu has closed.</summary>
    public GoTo goToState { get; private set; }

    private WindowsManager Windows => gameManager!.windowsManager!;

    private HUDManager? Hud => gameManager!.hudManager;

    public override void Init()
    {
        base.Init();
        // The shade bypasses Bind and its tutorial check; repeated taps are caught by the guard in
        // CloseWindow.
        shade?.AddListener(CloseWindow);
        Bind("Slot", OpenSlotsWindow);
        Bind("Village", OpenVillageWindow);
        Bind("Map", OpenMapWindow);
        Bind("DailyBonus", OpenDailyBonusWindow);
        Bind("Collections", OpenCardsCollectionWdindow);
        Bind("Friends", OpenFriendsWindow);
        Bind("News", OpenNewsPopup);
        Bind("Leaderboard", OpenLeaderBoardPopup);
        Bind("Bank", OpenBankPopup);
        Bind("VillageShop", OpenVillageShopPopup);
        Bind("Settings", OpenSettingsPopup);
        Bind("Connect", ConnectToFB);
        ShowAccountOffer();
        CheckTravelBackADSIcon();
    }

    public override void OpenWindow()
    {
        base.OpenWindow();
        _isClosing = false;
        ListenToNews();
        UpdateNotifications();
        AudioController.Instance?.PlayOneShot("open_UI_sfx");
        // Starts from nothing, so that the tween to 1 makes the panel grow.
        _menuPanelTransform.LocalScale = Vector2.Zero;
        Tween.Scale(_menuPanelTransform, 1, 0.3f).Ease(Ease.OutExpo);
        if (Hud is { isTrevelButtonActive: true } hud)
        {
            hud.travelHud?.Hide();
        }
    }

    public override void CloseWindow()
    {
        if (_isClosing)
        {
            return;
        }

        _isClosing = true;
        // Badges need no more updates from here on, although the window lives until the animation
        // ends.
        StopListening();
        // Brings back the parts of the HUD that belong to the page underneath; other pages get
        // nothing back here.
        if (Windows.currentState == WindowsManager.States.Village)
        {
            Hud?.ShowAll();
        }
        else if (Windows.currentState == WindowsManager.States.Slot)
        {
            Hud?.ShowTop(true);
        }

        AudioController.Instance?.PlayOneShot("closing_UI_sfx");
        // The opening tween may still be running on the same panel and would work against the
        // shrinking one.
        Tween.Kill(_menuPanelTransform);
        Tween.Scale(_menuPanelTransform, 0, 0.175f).Ease(Ease.InBack).OnComplete(() =>
        {
            // Runs only after the animation. The page is opened last, when the menu is closed and
            // destroyed.
            base.CloseWindow();
            Windows.DestroyWindow<MenuWindow>();
            GoOn();
        });
    }

    /// <summary>Only players who left a puzzle unfinished have a reason to travel back.</summary>
    public void CheckTravelBackADSIcon()
    {
        if (GameManager.account is not { } account)
        {
            return;
        }

        for (var id = 0; id <= account.currentWorldId; id++)
        {
            var world = account.worlds.Find(w => w.id == id);
            // An earlier world needs a puzzle for each of its locations, the current one only as
            // many as currentLocationId. With currentLocationId 3 and two puzzles, 2 < 3 shows the
            // icon. The first gap is enough, and a missing puzzle list counts as zero.
            if ((world.puzzles?.Count ?? 0) < (id == account.currentWorldId ? account.currentLocationId : world.location_count))
            {
                _travelBackADSIcon?.Init();
                return;
            }
        }
    }

    public void UpdateNotifications()
    {
        // Destroyed badges are skipped. A kind without an entry in the controller counts as zero,
        // which makes Init hide its badge.
        foreach (var badge in notifications.Where(badge => !badge.IsDestroyed))
        {
            badge._messagesCount = gameManager?.hudManager?.notificationController?.notifications.GetValueOrDefault(badge.type) ?? 0;
            badge.Init();
        }
    }

    public void OpenSlotsWindow() => Go(GoTo.Slot, WindowsManager.States.Slot);

    public void OpenVillageWindow()
    {
        // While another location is viewed, the way home is a request to reset the view, not a
        // change of page. goToState stays None, so GoOn opens nothing after the animation.
        if (GameManager.account is { viewLocationId: >= 0 } account)
        {
            CloseWindow();
            account.reqChangeViewWorld(-1, -1);
            return;
        }

        Go(GoTo.Island, WindowsManager.States.Village);
    }

    public void OpenMapWindow()
    {
        var (windows, gm) = (Windows, gameManager!);
        var account = GameManager.account!;
        // The map opens if another world is viewed or the village still has something to build; a
        // village view or location that is missing counts as unfinished. Only a completed village
        // at home goes straight on through TravelOn.
        if (account.viewWorldId >= 0 || windows.villageView?.Location?.IsAllBuildingsComplete() != true)
        {
            // The menu closes at once behind the transition, but it is destroyed and the map
            // opened only in the transition's second callback.
            windows.ShowTransitionAnimationGO();
            windows.transitionAnimation?.PlayMoveUpAnimation(
                null,
                () =>
                {
                    windows.DestroyWindow<MenuWindow>();
                    windows.OpenWindow<MapWindow>(autoOpen: false);
                },
                isBundleLoaded: true);
            Hide();
            return;
        }

        Hud?.HideTravelButton();
        Hide();
        windows.DestroyWindow<MenuWindow>();
        gm.TravelOn();
    }

    public void OpenDailyBonusWindow()
    {
        // Fetched before Hide, so the later steps do not reach through a window that is closed and
        // destroyed.
        var windows = Windows;
        Hide();
        windows.DestroyWindow<MenuWindow>();
        Hud?.HideAll();
        windows.OpenWindow<DailyBonusWindow>(autoOpen: false);
        ReportButton(Account.ButtonPressedType.DailyBonusBtn);
    }

    public void OpenCardsCollectionWdindow()
    {
        Hud?.ShowBottom(false);
        Go(GoTo.Collections, WindowsManager.States.Default);
    }

    public void OpenFriendsWindow() => Go(GoTo.Friends, WindowsManager.States.Default);

    public void OpenBankPopup() => Go(GoTo.Bank, WindowsManager.States.Default);

    public void OpenNewsPopup() => OpenPopup(GameUIEnum.InboxPopup);

    public void OpenLeaderBoardPopup()
    {
        ReportButton(Account.ButtonPressedType.LeaderboardBtn);
        OpenPopup(GameUIEnum.LeaderboardPopup);
    }

    public void OpenVillageShopPopup()
    {
        var windows = Windows;
        Hide();
        windows.DestroyWindow<MenuWindow>();
        // The page must change before the popup is requested below.
        if (windows.currentState != WindowsManager.States.Village)
        {
            // Buildings are only raised where the player sees them.
            windows.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: false);
        }

        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.VillageShopPopup, false);
    }

    public void OpenSettingsPopup()
    {
        OpenPopup(GameUIEnum.SettingsPopup);
        ReportButton(Account.ButtonPressedType.SettingsBtn);
    }

    public void ConnectToFB()
    {
        // No goToState is set, so the menu simply closes after sending the message.
        Messages.Send(MsgName.CONNECT_TEMBRICID_POPUP_ACTION);
        CloseWindow();
    }

    /// <summary>
    /// Covers a window that is destroyed without being closed; the controller would otherwise keep
    /// calling it.
    /// </summary>
    protected override void OnDestroyed() => StopListening();

    private static void ReportButton(Account.ButtonPressedType button) =>
        GameManager.account?.analyticsUIButtonStatus(button, nameof(Account.ButtonPressedStatus.Menu));

    private void Bind(string entry, Action action)
    {
        // A missing entry or button is passed over, so a template may leave some out. Old
        // listeners are removed first, which leaves one action per button.
        var place = Object.Find(entry);
        var button = place?.GetInChildren<Button>();
        button?.RemoveAllListeners();
        button?.AddListener(() =>
        {
            // Checked at the tap and not when binding, because the closing state and the
            // tutorial's permission change while the menu is open.
            if (!_isClosing && TutorialInteractingElement.Lets(place?.Get<TutorialInteractingElement>()))
            {
                action();
            }
        });
    }

    private void OpenPopup(GameUIEnum popup)
    {
        Messages.Send(MsgName.OPEN_GAME_POPUP, popup, false);
        CloseWindow();
    }

    private void Go(GoTo place, WindowsManager.States here)
    {
        // A choice of the page already shown becomes None and only closes the menu. Callers that
        // pass Default keep their choice on any real page: Bank chosen from the Village stays
        // Bank.
        goToState = Windows.currentState == here ? GoTo.None : place;
        CloseWindow();
    }

    /// <summary>Closes without the animation.</summary>
    private void Hide()
    {
        // Unlike CloseWindow, this neither destroys the window nor calls GoOn; the callers see to
        // the rest themselves.
        _isClosing = true;
        StopListening();
        base.CloseWindow();
    }

    private void GoOn()
    {
        var place = goToState;
        // Cleared before anything is opened, so one choice is used once.
        goToState = GoTo.None;
        var (page, button) = place switch
        {
            GoTo.Island => (WindowsManager.States.Village, Account.ButtonPressedType.IslandBtn),
            GoTo.Bank => (WindowsManager.States.Bank, Account.ButtonPressedType.StoreBtn),
            GoTo.Slot => (WindowsManager.States.Slot, Account.ButtonPressedType.PlayBtn),
            GoTo.Collections => (WindowsManager.States.Collections, Account.ButtonPressedType.CollectionsBtn),
            GoTo.Friends => (WindowsManager.States.Friends, Account.ButtonPressedType.FriendsBtn),
            _ => (WindowsManager.States.Default, default),
        };
        // Default stands for no choice, so neither a page is opened nor a button reported.
        if (page == WindowsManager.States.Default)
        {
            return;
        }

        Windows.OpenTabByType(page, ignorePopupOpened: false);
        if (place == GoTo.Bank)
        {
            GameManager.account?.analyticsBankOpen(isChosen: true, "mainmenu", "store");
        }

        ReportButton(button);
    }

    /// <summary>Guests see what an account would bring them.</summary>
    private void ShowAccountOffer()
    {
        var settings = GameManager.gameSettings;
        var reward = settings?.reward_fb_connect.ureward;
        // Shown without an account as well as with an unregistered one.
        facebookGroup?.SetActive(TembricId.CurrentAccount is not { IsRegistered: true });
        // The coins grow with the player's level through this factor, while the spins are written
        // as they are. Without settings the factor is 1 and the reward 0.
        var factor = settings is null ? 1 : CoinRounding.GetCoinsRewardMultipliyer(settings.levels, GameManager.account?.level ?? 0);
        Write(coinsText, (long)CoinRounding.GetRoundedValue(reward?.coins ?? 0, factor));
        Write(spinsText, reward?.spins ?? 0);
    }

    private static void Write(Text? text, long amount)
    {
        // Hides the text's parent as well, so that a reward of zero leaves no empty row.
        text?.Object.Parent?.SetActive(amount > 0);
        if (text is not null && amount > 0)
        {
            text.Value = amount.ToString("N0", CultureInfo.CurrentCulture);
        }
    }

    private void ListenToNews()
    {
        // Opening twice would otherwise subscribe twice and redraw the badges twice for each
        // update.
        StopListening();
        _news = gameManager?.hudManager?.notificationController;
        if (_news is not null)
        {
            _news.OnNotificationUpdate += UpdateNotifications;
        }
    }

    private void StopListening()
    {
        if (_news is not null)
        {
            _news.OnNotificationUpdate -= UpdateNotifications;
            _news = null;
        }
    }
}
