/*
 * Keys for the notices that the account and the network client pass to the rest of the game
 * through Net.Event.fireOut. The type arguments of a key give the number, types and order of the
 * values that travel with it; a key without any tells listeners to read the account again. Account
 * usually stores the new value first and fires afterwards. Most keys are made once and shared, but
 * the three methods build a new one per call with the player's id at the end of its name, so id 42
 * gives "server.account.delfriend42". Invariant formatting keeps that name independent of the
 * device's culture.
 */
namespace Velmora.Game;

/// <summary>
/// The events that the player's account and the game-server client fire. Their names do not always follow their fields.
/// </summary>
public static class Events
{
    public static readonly NetEvent SERVER_LOGIN_SUCCESS = new("server.login.success");
    public static readonly NetEvent NEED_TO_SHOW_OFFER = new("need.to.show.offer");
    public static readonly NetEvent SERVER_ACCOUNT_TIME = new("server.account.time");
    public static readonly NetEvent SERVER_ACCOUNT_NAME = new("server.account.name");
    /// <summary>
    /// Carries the icon and then the dbid, both as the account holds them when set_icon runs. If
    /// set_icon runs before set_dbid, the second value is still 0.
    /// </summary>
    public static readonly NetEvent<string, ulong> SERVER_ACCOUNT_ICON = new("server.account.icon");
    public static readonly NetEvent SERVER_ACCOUNT_DBID = new("server.account.dbid");
    public static readonly NetEvent<ulong, ulong> SERVER_ACCOUNT_COINS = new("server.account.coins");
    public static readonly NetEvent<Account.Coins, bool> SERVER_ACCOUNT_COINS_CHANGED = new("server.account.coins.changed");
    public static readonly NetEvent<uint, uint> SERVER_ACCOUNT_SPINS = new("server.account.spins");
    public static readonly NetEvent<uint, uint> SERVER_ACCOUNT_STARS = new("server.account.stars");
    public static readonly NetEvent<int, int> SERVER_ACCOUNT_SHIELDS = new("server.account.shields");
    public static readonly NetEvent SERVER_ACCOUNT_COMBOBUTTON = new("server.account.combobutton");
    /// <summary>
    /// Fired once last_coupon_id is stored. The id itself is not passed, so a listener takes it
    /// from the account.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_COUPON_ID = new("server.account.couponid");
    /// <summary>
    /// Fired by onPing, the reply to Account.ping. It carries nothing that links a reply to a
    /// certain request, so a listener with several pings under way cannot tell them apart by the
    /// event.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_PING = new("server.account.ping");
    public static readonly NetEvent<int, int> SERVER_ACCOUNT_LEVEL = new("server.account.level");
    /// <summary>
    /// set_buildings empties and refills the same buildings list before firing this. A TBuilding
    /// kept from before is then no longer in the list, so listeners have to fetch theirs again.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_BUILDINGS = new("server.account.buildings");
    /// <summary>
    /// Follows SERVER_ACCOUNT_BUILDINGS when the village changes, and is fired alone by
    /// UpdateBuildingPrices, when prices are set anew but levels stay. Whatever depends on prices
    /// has to listen here, as the buildings event misses that second case.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_ISLANDNOTIFICATION = new("server.account.islandnotification");
    public static readonly NetEvent SERVER_ACCOUNT_SPINSADDTIME = new("server.account.last_time_add_spins");
    public static readonly NetEvent SERVER_ACCOUNT_VIDEOREWARD = new("server.account.video_reward");
    public static readonly NetEvent<uint> SERVER_ACCOUNT_NEWUPDATEBUNDLES = new("server.account.new_update_bundles");
    public static readonly NetEvent<Account.TEnemy> SERVER_ACCOUNT_TIMELORD = new("server.account.time_lord");
    public static readonly NetEvent<ulong> SERVER_ACCOUNT_TIMELORD_COINS = new("server.account.time_lord_coins");
    public static readonly NetEvent<TReward> SERVER_ACCOUNT_DRAWREWARD = new("server.account.draw_reward");
    public static readonly NetEvent<List<TReward>, long> SERVER_ACCOUNT_DRAWREWARDLIST = new("server.account.draw_rewardlist");
    public static readonly NetEvent SERVER_ACCOUNT_FRIENDS = new("server.account.friends");
    public static readonly NetEvent SERVER_ACCOUNT_FRIENDS_FB = new("server.account.friendsfb");
    public static readonly NetEvent SERVER_ACCOUNT_SUPPORT_GIFTS = new("server.account.supportgifts");
    public static readonly NetEvent SERVER_ACCOUNT_PUSH_GIFTS = new("server.account.pushgifts");
    /// <summary>
    /// The list is built anew for each answer, with rank still 0 in its records. The global board
    /// uses the same record type, so the key alone tells a listener which board has come.
    /// </summary>
    public static readonly NetEvent<List<Account.TLeaderBoardItem>> SERVER_ACCOUNT_LEADERBOARDFRIENDS = new("server.account.leaderboardfriends");
    /// <summary>
    /// Its records count symbols where the other two boards count stars, hence the separate type.
    /// The player's own place is not in the payload; onReqTournamentBoard writes it to
    /// tournament_place before firing.
    /// </summary>
    public static readonly NetEvent<List<Account.TTournamentLeaderBoardItem>> SERVER_ACCOUNT_LEADERBOARDTOURNAMENT = new("server.account.leaderboardtournament");
    /// <summary>
    /// setTournamentFinished passes false here and setTournamentStarted passes true with the next
    /// key, so one handler can serve both and read the flag as "a tournament runs".
    /// </summary>
    public static readonly NetEvent<bool> SERVER_ACCOUNT_TOURNAMENT_END = new("server.account.tournamentend");
    public static readonly NetEvent<bool> SERVER_ACCOUNT_TOURNAMENT_START = new("server.account.tournamentstart");
    /// <summary>
    /// setTournamentResult fills tournament_place and TournamentResult before firing this.
    /// onReqOldTournamentPlaceByID fills the same two but fires nothing, so code that asks for an
    /// old place cannot wait for this event.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_TOURNAMENT_REWARD = new("server.account.tournamentreward");
    /// <summary>
    /// lb_place is updated before this is fired, so a listener can show the player's own place
    /// together with the list. The friends' board leaves lb_place as it was.
    /// </summary>
    public static readonly NetEvent<List<Account.TLeaderBoardItem>> SERVER_ACCOUNT_LEADERBOARDGLOBAL = new("server.account.leaderboardglobal");
    /// <summary>
    /// The payload may be null, and listeners have to handle that before they read the helper.
    /// </summary>
    public static readonly NetEvent<Account.THelper?> SERVER_ACCOUNT_HELPERS_CURRENT = new("server.account.helpers.current");
    public static readonly NetEvent<int> SERVER_ACCOUNT_HELPERS_CURRENTID = new("server.account.helpers.currentid");
    public static readonly NetEvent SERVER_ACCOUNT_HELPERS_FOOD = new("server.account.helpers.food");
    public static readonly NetEvent<uint> SERVER_ACCOUNT_HELPERS_ON_TOMVALE_ACTION = new("server.account.helpers.tomvale.action");
    public static readonly NetEvent SERVER_ACCOUNT_HELPERS_ON_DRAVIK_ACTION = new("server.account.helpers.dravik.action");
    public static readonly NetEvent SERVER_ACCOUNT_HELPERS_STARTTIME = new("server.account.helpers.starttime");
    public static readonly NetEvent SERVER_ACCOUNT_HELPERS_ENDTIME = new("server.account.helpers.endtime");
    public static readonly NetEvent SERVER_ACCOUNT_PAYED_DAILY_BONUS = new("server.account.payed.dailybonus");
    /// <summary>
    /// The flag is the server's success value. The account takes over the place ids from the answer
    /// before firing, whether the flag is true or false, so a changed place is no proof of success.
    /// </summary>
    public static readonly NetEvent<bool> SERVER_ACCOUNT_ONREQLEVELUP = new("server.account.onreqlevelup");
    /// <summary>
    /// Fired right after SERVER_ACCOUNT_ONREQLEVELUP, for a failed request too, so it must not be
    /// taken as a sign that a level was gained.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_UPDATEBANK = new("server.account.updatebank");
    public static readonly NetEvent SERVER_ACCOUNT_MAIN_FUELBAR_PROGRESS = new("server.account.mainfuelbar.progress");
    public static readonly NetEvent SERVER_ACCOUNT_MAIN_FUELBAR_SECTION = new("server.account.mainfuelbar.section");
    /// <summary>
    /// Its name is the beginning of the two names above, so these three can be told apart by the
    /// full name but not by a prefix.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_MAIN_FUELBAR_CURRENT_BAR = new("server.account.mainfuelbar");
    public static readonly NetEvent SERVER_ACCOUNT_ONREQVIDEOCOMPLETE = new("server.account.onreqvideocomplete");
    public static readonly NetEvent<Account.TSpinResult> SERVER_ACCOUNT_SPINRESULT = new("server.account.spinresult");
    public static readonly NetEvent<byte, ulong> SERVER_ACCOUNT_ATTACKRESULT = new("server.account.attackresult");
    public static readonly NetEvent<List<ulong>, ulong> SERVER_ACCOUNT_RAIDRESULT = new("server.account.lootresult");
    public static readonly NetEvent<Account.TSpinResult> SERVER_ACCOUNT_SPINATTACKRESULT = new("server.account.spinattackresult");
    public static readonly NetEvent<ulong> SERVER_ACCOUNT_ADDEVENT = new("server.account.addevent");
    public static readonly NetEvent SERVER_ACCOUNT_UPDATEINBOX = new("server.account.updateinbox");
    public static readonly NetEvent<Account.TEvent> SERVER_ACCOUNT_NEW_EVENT = new("server.account.new.event");
    public static readonly NetEvent<ulong> SERVER_ACCOUNT_UPDATEEVENT = new("server.account.updateevent");
    public static readonly NetEvent<ulong> SERVER_ACCOUNT_DELEVENT = new("server.account.delevent");
    public static readonly NetEvent SERVER_ACCOUNT_DELEVENT_REFRESH = new("server.account.delevent_refresh");
    public static readonly NetEvent SERVER_ACCOUNT_HELPERS = new("server.account.helpers");
    public static readonly NetEvent SERVER_ACCOUNT_DAILYQUESTS = new("server.account.dailyquests");
    public static readonly NetEvent<Account.Quest> SERVER_ACCOUNT_UPDATE_DAILYQUEST = new("server.account.refreshdailyquestsbyid");
    public static readonly NetEvent SERVER_ACCOUNT_INITIALIZE_DAILYQUESTS = new("server.account.refreshdailyquests");
    public static readonly NetEvent SERVER_ACCOUNT_ADDFRIEND = new("server.account.addfriend");
    public static readonly NetEvent<InviteFLAceptCodes, ulong> SERVER_ACCOUNT_ACCEPTCODE = new("server.account.acceptcode");
    public static readonly NetEvent SERVER_ACCOUNT_UPDATEFRIEND = new("server.account.updatefriend");

    /// <summary>One event for each other player.</summary>
    public static NetEvent SERVER_ACCOUNT_DELFRIEND(ulong dbid) => new(FormattableString.Invariant($"server.account.delfriend{dbid}"));

    public static readonly NetEvent<Account.TSpinResult> SERVER_ACCOUNT_CHANGEENEMY = new("server.account.changeenemy");
    public static readonly NetEvent<EEventType, Account.TUserInfo, ulong> SERVER_ACCOUNT_ISMEACHTUNG = new("server.account.ismeachtung");
    public static readonly NetEvent SERVER_ACCOUNT_FRIENDREQUEST = new("server.account.friendrequest");
    public static readonly NetEvent SERVER_ACCOUNT_UPDATEPOTIONS = new("server.account.updatepotions");

    /// <summary>One event for each other player.</summary>
    public static NetEvent<Account.TUserInfo> SERVER_ACCOUNT_USERINFO(ulong dbid) => new(FormattableString.Invariant($"server.account.userinfo{dbid}"));

    /// <summary>
    /// Despite its name it is not limited to a purchase. It is fired when the first-time offer's
    /// shown time or buy time arrives, and when bitStorage is refilled, because the bits there
    /// decide whether a special offer still counts as available. Listeners should work out the
    /// offers afresh from the account.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_UPDATEOFFRE = new("server.account.buyfirsttimeoffer");
    /// <summary>
    /// Fired when so_last_regular_priority arrives. A new so_regular_buy_time fires nothing, so a
    /// listener that needs both may still see the older time here.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_BUYCOUNTER = new("server.account.buycounter");

    /// <summary>One event for each other player.</summary>
    public static NetEvent<List<Account.TCardToSend>> SERVER_ACCOUNT_ONREQEMPTYCOLLECTIONSTATUES(ulong dbid) => new(FormattableString.Invariant($"server.account.onreqemptycollectionstatues{dbid}"));

    public static readonly NetEvent SERVER_ACCOUNT_COLLECTIONSUPDATE = new("server.account.collectionsupdate");
    /// <summary>
    /// Success, building id, stars. The last two are both int, so the compiler does not notice if
    /// they are swapped.
    /// </summary>
    public static readonly NetEvent<bool, int, int> SERVER_ACCOUNT_ONREQBUILDINGUP = new("server.account.onreqbuildingup");
    /// <summary>
    /// Success and stars, without a building id: the second value here is what comes third in the
    /// event above.
    /// </summary>
    public static readonly NetEvent<bool, int> SERVER_ACCOUNT_ONREQEXTRABUILDINGUP = new("server.account.onreqextrabuildingup");
    public static readonly NetEvent<int> SERVER_ACCOUNT_ONREQUSEDAILYBONUS = new("server.account.onreqdailybonus");
    public static readonly NetEvent SERVER_ACCOUNT_AVAILABLESTATUSCOUNT = new("server.account.availablestatuescount");
    public static readonly NetEvent<ulong> SERVER_ACCOUNT_AVAILABLESTATUESTIME = new("server.account.availablestatuestime");
    public static readonly NetEvent<List<Account.TNewCards>> SERVER_ACCOUNT_NEWCARDSLIST = new("server.account.newcardslist");
    public static readonly NetEvent<string> SERVER_ACCOUNT_SETTINGS = new("server.account.settings");
    public static readonly NetEvent SERVER_ACCOUNT_STORE_OFFERS = new("server.account.storeoffers");
    public static readonly NetEvent SERVER_ACCOUNT_STORE_UPDATE_PRICE = new("server.account.updateprice");
    public static readonly NetEvent SERVER_ACCOUNT_FUE = new("server.account.fue");
    public static readonly NetEvent SERVER_ACCOUNT_FUE_ADD = new("server.account.fue.add");
    /// <summary>
    /// Fired by the setter of the checkpoint stage. The setters of fue_current_id and
    /// fue_last_stage are silent, so a listener sees those two as they stand at that moment.
    /// </summary>
    public static readonly NetEvent SERVER_ACCOUNT_FUE_START = new("server.account.fue.start");
    /// <summary>
    /// Carries the whole mask, not just the newly set bit. With tutorials switched off the account
    /// puts 0x7fffffff in place of the server's value, which sets bits 0 to 30, so a test for any
    /// of those tutorials finds it completed.
    /// </summary>
    public static readonly NetEvent<ulong> SERVER_ACCOUNT_FUE_MASK = new("server.account.fue.mask");
    public static readonly NetEvent SERVER_ACCOUNT_FIRST_STATUE = new("server.account.first.statue");

    public static readonly NetEvent<ushort> ENTITYNET_onKicked = new("onKicked");
    public static readonly NetEvent ENTITYNET_onDisconnected = new("onDisconnected");
    public static readonly NetEvent<bool> ENTITYNET_onConnectionState = new("onConnectionState");
    public static readonly NetEvent<ushort, byte[]> ENTITYNET_onCreateAccountResult = new("onCreateAccountResult");
    public static readonly NetEvent<ushort, byte[]> ENTITYNET_onLoginFailed = new("onLoginFailed");
    public static readonly NetEvent<string, string> ENTITYNET_onVersionNotMatch = new("onVersionNotMatch");
    public static readonly NetEvent<string, string> ENTITYNET_onScriptVersionNotMatch = new("onScriptVersionNotMatch");
    public static readonly NetEvent<ushort> ENTITYNET_onLoginBaseappFailed = new("onLoginBaseappFailed");
    /// <summary>
    /// Carries the entity uuid, the entity id, the account and the upgrade flag. It is fired before
    /// the APP_OPEN message, which also waits for a nonzero dbid, so a listener must not rely on
    /// account.dbid being filled yet.
    /// </summary>
    public static readonly NetEvent<ulong, int, Account, bool> ENTITYNET_onLoginSuccessfully = new("onLoginSuccessfully");
    public static readonly NetEvent<ushort> ENTITYNET_onReloginBaseappFailed = new("onReloginBaseappFailed");
    public static readonly NetEvent ENTITYNET_onReloginBaseappSuccessfully = new("onReloginBaseappSuccessfully");
    public static readonly NetEvent ENTITYNET_onLoginBaseapp = new("onLoginBaseapp");
    /// <summary>
    /// The name keeps its Loginapp part because the Baseapp has an event of the same kind; without
    /// it this name and the next would be equal.
    /// </summary>
    public static readonly NetEvent ENTITYNET_Loginapp_importClientMessages = new("Loginapp_importClientMessages");
    public static readonly NetEvent ENTITYNET_Baseapp_importClientMessages = new("Baseapp_importClientMessages");
    public static readonly NetEvent ENTITYNET_Baseapp_importClientEntityDef = new("Baseapp_importClientEntityDef");
}
