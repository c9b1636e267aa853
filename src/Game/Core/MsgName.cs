namespace Velmora.Game;

/// <summary>What <see cref="Messages"/> carries.</summary>
public static class MsgName
{
    /// <summary>The player's id, the identity token from before, and whether the identity was upgraded.</summary>
    public static readonly GameMessage<string, string, bool> APP_OPEN = new();

    public static readonly GameMessage CHANGE_TASK_STATUS = new();
    public static readonly GameMessage CHANGE_PHASE_STATUS = new();
    public static readonly GameMessage<CoreUIEnum> OPEN_CORE_POPUP = new();
    public static readonly GameMessage<CoreUIEnum, IPopupData> OPEN_CORE_POPUP_WITH_PARAMETERS = new();
    public static readonly GameMessage<CoreUIEnum> DESTROY_CORE_POPUP = new();

    /// <summary>The flag says that the game opens it, not the player.</summary>
    public static readonly GameMessage<GameUIEnum, bool> OPEN_GAME_POPUP = new();

    /// <summary>The flag says that the game opens it, not the player.</summary>
    public static readonly GameMessage<GameUIEnum, IPopupData, bool> OPEN_GAME_POPUP_WITH_PARAMETERS = new();

    public static readonly GameMessage<GameUIEnum> DESTROY_GAME_POPUP = new();
    public static readonly GameMessage LOGO_ENDED = new();
    public static readonly GameMessage LOGO_SHOWSPINE = new();
    public static readonly GameMessage DISCONNECT_POPUP_ACTION = new();
    public static readonly GameMessage KICK_POPUP_ACTION = new();
    public static readonly GameMessage TECHNICAL_WORKS_POPUP_ACTION = new();
    public static readonly GameMessage SOMETHING_WENT_WRONG_POPUP_ACTION = new();
    public static readonly GameMessage NOT_FREE_SPACE_POPUP_ACTION = new();
    public static readonly GameMessage UPDATE_GAME_SETTINGS_POPUP_ACTION = new();
    public static readonly GameMessage AUTHORIZE_FAIL_POPUP_ACTION = new();
    public static readonly GameMessage PRIVACY_POLICY_POPUP_ACTION = new();
    public static readonly GameMessage PRIVACY_POLICY_POPUP_SIGN_IN = new();

    /// <summary>Bytes done, bytes in all, and whether they are the static bundles.</summary>
    public static readonly GameMessage<ulong, ulong, bool> DOWNLOAD_STATIC_BUNDLES_PROGRESS = new();

    /// <summary>The part done, and what to say of it.</summary>
    public static readonly GameMessage<float, string> DOWNLOAD_RUNTIME_BUNDLES_PROGRESS = new();

    /// <summary>The bundle, and what to do once it is there.</summary>
    public static readonly GameMessage<string, Action> LOAD_BUNDLE_IMMIDIATLY = new();

    public static readonly GameMessage DOWNLOAD_BUNDLES_JSON_PROGRESS = new();
    public static readonly GameMessage DOWNLOAD_GAME_SETTINGS_JSON_PROGRESS = new();
    public static readonly GameMessage DOWNLOAD_STATIC_BUNDLES_COMPLETE = new();
    public static readonly GameMessage<bool> SHOW_PROGRESS_BAR = new();

    /// <summary>The part done, and what to say of it.</summary>
    public static readonly GameMessage<float, string> PROGRESS_BAR_VALUE = new();

    /// <summary>Title, subject and body.</summary>
    public static readonly GameMessage<string, string, string> SOCIAL_SHARE = new();

    /// <summary>Whether the game has to load anew.</summary>
    public static readonly GameMessage<bool> NEW_GAME_SETTINGS_AVALIABLE = new();

    public static readonly GameMessage USDATE_STORE_PRICES = new();
    public static readonly GameMessage BUY_PRODUCT_ERROR = new();
    public static readonly GameMessage BUY_PRODUCT_CANCEL = new();

    /// <summary>The part done, and what to say of it.</summary>
    public static readonly GameMessage<float, string> LOAD_MAIN_PREFAB_PROGRESS = new();

    public static readonly GameMessage CHOOSE_ID_POPUP_TEMBRIC = new();
    public static readonly GameMessage CHOOSE_ID_POPUP_GUEST = new();
    public static readonly GameMessage CHOOSE_ID_POPUP_PP = new();

    /// <summary>Seconds from now, title, text and kind.</summary>
    public static readonly GameMessage<int, string, string, int> NOTIFICATION_SCHEDULE_MASSEGE = new();

    public static readonly GameMessage NOTIFICATION_SCHEDULE_CANCEL_ALL = new();
    public static readonly GameMessage SHOW_START_POPUPS = new();

    /// <summary>One of them, when the player has a moment.</summary>
    public static readonly GameMessage<PopupType> SHOW_START_POPUP = new();


    /// <summary>Whether to block, and who does it: only the same can lift it.</summary>
    public static readonly GameMessage<bool, IOwner> HUD_BLOCK_INPUT = new();

    public static readonly GameMessage<bool, IOwner> INPUT_MANAGER_BLOCK = new();
    public static readonly GameMessage<bool> COINS_ADS_SET_CLICKED = new();
    public static readonly GameMessage<ClickOnNotification, BottomMenuController.BottomMenuButtonTypes> NOTIFICATION_CLICKED = new();
    public static readonly GameMessage<NotificationType> REMOVE_INGAME_NOTIFICATION = new();

    /// <summary>The flag opens the window even behind a popup.</summary>
    public static readonly GameMessage<WindowsManager.States, bool> WM_OPEN_TAB_BY_TYPE = new();

    public static readonly GameMessage<NotificationElement> GM_REMOVE_NOTIFICATION_ELEMENT = new();
    public static readonly GameMessage<bool> SHOW_DAILY_QUEST_BUTTON = new();
    public static readonly GameMessage<bool, IOwner> INPUT_SET_CANT_SWIPE = new();
    public static readonly GameMessage<bool, IOwner> INPUT_SET_CAN_SWIPE_IN_FUE = new();
    public static readonly GameMessage<GameUIEnum> GET_GAME_POPUP = new();
    public static readonly GameMessage<Popup> RETURN_GAME_POPUP = new();
    public static readonly GameMessage<CoreUIEnum> GET_CORE_POPUP = new();
    public static readonly GameMessage<Popup> RETURN_CORE_POPUP = new();
    public static readonly GameMessage CLOSE_CHANGE_TARGET_POPUP = new();

    /// <summary>The quest's id.</summary>
    public static readonly GameMessage<int> SPAWN_QUEST_NOTIFICATION = new();

    public static readonly GameMessage ON_LOGIN_SUCCESSFULLY = new();
    public static readonly GameMessage ADS_START_WAIT_TO_NEXT_SHOW = new();
    public static readonly GameMessage AUTHORIZATION_PROBLEM_POPUP_ACTION = new();
    public static readonly GameMessage TEMBRIC_ID_ON_OVERLAY_CLOSED = new();

    /// <summary>The build's version.</summary>
    public static readonly GameMessage<string> PRELOGIN_END = new();

    public static readonly GameMessage<long> CHEAT_SET_COINS = new();
    public static readonly GameMessage<AuthorizeType> CHEAT_CONNECT_TYPE = new();
    public static readonly GameMessage CONNECT_TEMBRICID_POPUP_ACTION = new();
    public static readonly GameMessage CHARACTER_START_ANIM = new();

    public static readonly GameMessage<string, ScreenElement, ScreenAction, OpenedBy> ANALYTICS_SHOW_SCREEN = new();

    public static readonly GameMessage ANALYTICS_GAME_START = new();
    public static readonly GameMessage CAN_CLOSE_TRANSITION = new();
    public static readonly GameMessage CHEAT_SUICIDE_END = new();
    public static readonly GameMessage CHEAT_WORLD_COMPLETE_END = new();

    /// <summary>Whether it was bought.</summary>
    public static readonly GameMessage<bool> OFFER_BUYED_ACTION = new();

    /// <summary>A live event of the schedule has begun or ended.</summary>
    public static readonly GameMessage LIVE_EVENTS_CHANGED = new();

    public static readonly GameMessage<bool> FUELBAR_EVENT_READY = new();
    public static readonly GameMessage SHOW_FUELBAR_ICON = new();
    public static readonly GameMessage FUELBAR_UPDATE = new();
    public static readonly GameMessage TRY_SHOW_FOLLOW_POPUPS = new();
    public static readonly GameMessage CHANGE_VIEW_WORLD_ID = new();
    public static readonly GameMessage CURRENT_LOCATION_ID = new();
    public static readonly GameMessage LIGHT_UPDATE_GAME_GETTINGS_JSON = new();
}
