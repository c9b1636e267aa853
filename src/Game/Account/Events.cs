namespace Velmora.Game;

/// <summary>
/// Names of the events that the player's account and the game-server client fire. Texts do not always follow
/// their constants; both ends use these.
/// </summary>
public static class Events
{
    public const string SERVER_LOGIN_SUCCESS = "server.login.success";
    public const string NEED_TO_SHOW_OFFER = "need.to.show.offer";
    public const string SERVER_ACCOUNT_TIME = "server.account.time";
    public const string SERVER_ACCOUNT_NAME = "server.account.name";
    public const string SERVER_ACCOUNT_ICON = "server.account.icon";
    public const string SERVER_ACCOUNT_DBID = "server.account.dbid";
    public const string SERVER_ACCOUNT_COINS = "server.account.coins";
    public const string SERVER_ACCOUNT_COINS_CHANGED = "server.account.coins.changed";
    public const string SERVER_ACCOUNT_SPINS = "server.account.spins";
    public const string SERVER_ACCOUNT_STARS = "server.account.stars";
    public const string SERVER_ACCOUNT_SHIELDS = "server.account.shields";
    public const string SERVER_ACCOUNT_COMBOBUTTON = "server.account.combobutton";
    public const string SERVER_ACCOUNT_COUPON_ID = "server.account.couponid";
    public const string SERVER_ACCOUNT_LEVEL = "server.account.level";
    public const string SERVER_ACCOUNT_BUILDINGS = "server.account.buildings";
    public const string SERVER_ACCOUNT_ISLANDNOTIFICATION = "server.account.islandnotification";
    public const string SERVER_ACCOUNT_SPINSADDTIME = "server.account.last_time_add_spins";
    public const string SERVER_ACCOUNT_VIDEOREWARD = "server.account.video_reward";
    public const string SERVER_ACCOUNT_NEWUPDATEBUNDLES = "server.account.new_update_bundles";
    public const string SERVER_ACCOUNT_TIMELORD = "server.account.time_lord";
    public const string SERVER_ACCOUNT_TIMELORD_COINS = "server.account.time_lord_coins";
    public const string SERVER_ACCOUNT_DRAWREWARD = "server.account.draw_reward";
    public const string SERVER_ACCOUNT_DRAWREWARDLIST = "server.account.draw_rewardlist";
    public const string SERVER_ACCOUNT_FRIENDS = "server.account.friends";
    public const string SERVER_ACCOUNT_FRIENDS_FB = "server.account.friendsfb";
    public const string SERVER_ACCOUNT_SUPPORT_GIFTS = "server.account.supportgifts";
    public const string SERVER_ACCOUNT_PUSH_GIFTS = "server.account.pushgifts";
    public const string SERVER_ACCOUNT_LEADERBOARDFRIENDS = "server.account.leaderboardfriends";
    public const string SERVER_ACCOUNT_LEADERBOARDTOURNAMENT = "server.account.leaderboardtournament";
    public const string SERVER_ACCOUNT_TOURNAMENT_END = "server.account.tournamentend";
    public const string SERVER_ACCOUNT_TOURNAMENT_START = "server.account.tournamentstart";
    public const string SERVER_ACCOUNT_TOURNAMENT_REWARD = "server.account.tournamentreward";
    public const string SERVER_ACCOUNT_LEADERBOARDGLOBAL = "server.account.leaderboardglobal";
    public const string SERVER_ACCOUNT_HELPERS_CURRENT = "server.account.helpers.current";
    public const string SERVER_ACCOUNT_HELPERS_CURRENTID = "server.account.helpers.currentid";
    public const string SERVER_ACCOUNT_HELPERS_FOOD = "server.account.helpers.food";
    public const string SERVER_ACCOUNT_HELPERS_ON_TOMVALE_ACTION = "server.account.helpers.tomvale.action";
    public const string SERVER_ACCOUNT_HELPERS_ON_DRAVIK_ACTION = "server.account.helpers.dravik.action";
    public const string SERVER_ACCOUNT_HELPERS_STARTTIME = "server.account.helpers.starttime";
    public const string SERVER_ACCOUNT_HELPERS_ENDTIME = "server.account.helpers.endtime";
    public const string SERVER_ACCOUNT_PAYED_DAILY_BONUS = "server.account.payed.dailybonus";
    public const string SERVER_ACCOUNT_ONREQLEVELUP = "server.account.onreqlevelup";
    public const string SERVER_ACCOUNT_UPDATEBANK = "server.account.updatebank";
    public const string SERVER_ACCOUNT_MAIN_FUELBAR_PROGRESS = "server.account.mainfuelbar.progress";
    public const string SERVER_ACCOUNT_MAIN_FUELBAR_SECTION = "server.account.mainfuelbar.section";
    public const string SERVER_ACCOUNT_MAIN_FUELBAR_CURRENT_BAR = "server.account.mainfuelbar";
    public const string SERVER_ACCOUNT_ONREQVIDEOCOMPLETE = "server.account.onreqvideocomplete";
    public const string SERVER_ACCOUNT_SPINRESULT = "server.account.spinresult";
    public const string SERVER_ACCOUNT_ATTACKRESULT = "server.account.attackresult";
    public const string SERVER_ACCOUNT_RAIDRESULT = "server.account.lootresult";
    public const string SERVER_ACCOUNT_SPINATTACKRESULT = "server.account.spinattackresult";
    public const string SERVER_ACCOUNT_ADDEVENT = "server.account.addevent";
    public const string SERVER_ACCOUNT_UPDATEINBOX = "server.account.updateinbox";
    public const string SERVER_ACCOUNT_NEW_EVENT = "server.account.new.event";
    public const string SERVER_ACCOUNT_UPDATEEVENT = "server.account.updateevent";
    public const string SERVER_ACCOUNT_DELEVENT = "server.account.delevent";
    public const string SERVER_ACCOUNT_DELEVENT_REFRESH = "server.account.delevent_refresh";
    public const string SERVER_ACCOUNT_HELPERS = "server.account.helpers";
    public const string SERVER_ACCOUNT_DAILYQUESTS = "server.account.dailyquests";
    public const string SERVER_ACCOUNT_UPDATE_DAILYQUEST = "server.account.refreshdailyquestsbyid";
    public const string SERVER_ACCOUNT_INITIALIZE_DAILYQUESTS = "server.account.refreshdailyquests";
    public const string SERVER_ACCOUNT_ADDFRIEND = "server.account.addfriend";
    public const string SERVER_ACCOUNT_ACCEPTCODE = "server.account.acceptcode";
    public const string SERVER_ACCOUNT_UPDATEFRIEND = "server.account.updatefriend";

    /// <summary>Followed by the other player's id.</summary>
    public const string SERVER_ACCOUNT_DELFRIEND = "server.account.delfriend";

    public const string SERVER_ACCOUNT_CHANGEENEMY = "server.account.changeenemy";
    public const string SERVER_ACCOUNT_ISMEACHTUNG = "server.account.ismeachtung";
    public const string SERVER_ACCOUNT_FRIENDREQUEST = "server.account.friendrequest";
    public const string SERVER_ACCOUNT_UPDATEPOTIONS = "server.account.updatepotions";

    /// <summary>Followed by the other player's id.</summary>
    public const string SERVER_ACCOUNT_USERINFO = "server.account.userinfo";

    public const string SERVER_ACCOUNT_UPDATEOFFRE = "server.account.buyfirsttimeoffer";
    public const string SERVER_ACCOUNT_BUYCOUNTER = "server.account.buycounter";

    /// <summary>Followed by the other player's id.</summary>
    public const string SERVER_ACCOUNT_ONREQEMPTYCOLLECTIONSTATUES = "server.account.onreqemptycollectionstatues";

    public const string SERVER_ACCOUNT_COLLECTIONSUPDATE = "server.account.collectionsupdate";
    public const string SERVER_ACCOUNT_ONREQBUILDINGUP = "server.account.onreqbuildingup";
    public const string SERVER_ACCOUNT_ONREQEXTRABUILDINGUP = "server.account.onreqextrabuildingup";
    public const string SERVER_ACCOUNT_ONREQUSEDAILYBONUS = "server.account.onreqdailybonus";
    public const string SERVER_ACCOUNT_AVAILABLESTATUSCOUNT = "server.account.availablestatuescount";
    public const string SERVER_ACCOUNT_AVAILABLESTATUESTIME = "server.account.availablestatuestime";
    public const string SERVER_ACCOUNT_NEWCARDSLIST = "server.account.newcardslist";
    public const string SERVER_ACCOUNT_SETTINGS = "server.account.settings";
    public const string SERVER_ACCOUNT_STORE_OFFERS = "server.account.storeoffers";
    public const string SERVER_ACCOUNT_STORE_UPDATE_PRICE = "server.account.updateprice";
    public const string SERVER_ACCOUNT_FUE = "server.account.fue";
    public const string SERVER_ACCOUNT_FUE_ADD = "server.account.fue.add";
    public const string SERVER_ACCOUNT_FUE_START = "server.account.fue.start";
    public const string SERVER_ACCOUNT_FUE_MASK = "server.account.fue.mask";
    public const string SERVER_ACCOUNT_FIRST_STATUE = "server.account.first.statue";

    public const string ENTITYNET_onKicked = "onKicked";
    public const string ENTITYNET_onDisconnected = "onDisconnected";
    public const string ENTITYNET_onConnectionState = "onConnectionState";
    public const string ENTITYNET_onCreateAccountResult = "onCreateAccountResult";
    public const string ENTITYNET_onLoginFailed = "onLoginFailed";
    public const string ENTITYNET_onVersionNotMatch = "onVersionNotMatch";
    public const string ENTITYNET_onScriptVersionNotMatch = "onScriptVersionNotMatch";
    public const string ENTITYNET_onLoginBaseappFailed = "onLoginBaseappFailed";
    public const string ENTITYNET_onLoginSuccessfully = "onLoginSuccessfully";
    public const string ENTITYNET_onReloginBaseappFailed = "onReloginBaseappFailed";
    public const string ENTITYNET_onReloginBaseappSuccessfully = "onReloginBaseappSuccessfully";
    public const string ENTITYNET_onLoginBaseapp = "onLoginBaseapp";
    public const string ENTITYNET_Loginapp_importClientMessages = "Loginapp_importClientMessages";
    public const string ENTITYNET_Baseapp_importClientMessages = "Baseapp_importClientMessages";
    public const string ENTITYNET_Baseapp_importClientEntityDef = "Baseapp_importClientEntityDef";
}
