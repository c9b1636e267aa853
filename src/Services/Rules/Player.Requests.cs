/*
 * Takes one client request by name with loose arguments, applies it to the player's data and sends
 * back what changed. Handle is the way in: it stamps the time and runs KeepTime, lets Answer pick
 * the rule from the name, then pushes quests and marks the change. Answer is mostly a table: small
 * cases are done in place, larger ones go to the rule methods of this partial class. Int, Id and
 * Ids turn the loose arguments into numbers before a rule sees them. All rules work on the same
 * _data and talk back through Push and Call.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>
    /// KeepTime runs before the request, so that the rule meets data already brought up to the
    /// present. PushQuests and Changed come last because nearly any rule may move quests or data.
    /// An argument that cannot be cast or converted throws out of Answer, and then neither of the
    /// two runs.
    /// </summary>
    public void Handle(string method, object[] args)
    {
        _data.LastSeen = Now;
        KeepTime();
        Answer(method, args);
        PushQuests();
        Changed();
    }

    /// <summary>
    /// Convert takes whatever number type the argument was boxed as, where a plain cast would
    /// demand the exact one. Null becomes 0, and a value outside the range of int throws.
    /// </summary>
    private static int Int(object value) => Convert.ToInt32(value);

    /// <summary>
    /// Null becomes 0 here as well; a negative number throws instead of wrapping round to a huge
    /// id.
    /// </summary>
    private static ulong Id(object value) => Convert.ToUInt64(value);

    /// <summary>
    /// Repeated ids are dropped and the order of first appearance is kept, so 7, 9, 7 becomes 7, 9
    /// and no rule serves the same person twice in one request.
    /// </summary>
    private static List<ulong> Ids(object value) => [.. ((IEnumerable<object>)value).Select(Convert.ToUInt64).Distinct()];

    /// <summary>
    /// Indexes into args are the positions the client uses. Some positions are passed over on
    /// purpose of the rule: a spin does not read args[3], and a raid reads only the bag, since its
    /// target is kept in the open strike.
    /// </summary>
    private void Answer(string method, object[] args)
    {
        switch (method)
        {
            // Session, profile
            case "reqOnClientEnabled": StartSession(); break;
            case "ping": Call("onPing"); break;
            case "reqServerTime": Push("server_time"); break;
            case "reqGoodBye": break;
            // The count goes up with each such request; nothing here compares it with the session.
            case "reqIncrementLaunchCounter": _data.Launches++; Push("launch_counter"); break;
            case "sendLanguage": _data.Language = Clip((string)args[0], 20); break;
            case "sendOfflineNotificationStatus": _data.OfflineNotices = (bool)args[0]; break;
            case "reqSettings": Call("onReqSettings", _game.SettingsJson); break;
            case "reqClusterInfo": Call("onReqClusterInfo", new List<object>()); break;
            case "reqChangeName": Rename((string)args[0]); break;
            case "reqChangeIcon": ChangeIcon((string)args[0]); break;
            // Look gives null for an id it cannot find and OfType drops it, so the answer may hold
            // fewer users than were asked for.
            case "reqUsersInfo": Call("updateUsersInfo", Ids(args[0]).Select(Look).OfType<Neighbour>().Select(user => user.ToUserInfo())); break;

            // The clock's difference must get no answer: the time would bring it again, for ever.
            case "reqSetServerDifTime" or "sendFireBaseToken": break;

            // Slot machine
            case "reqSpinButton": Spin(Int(args[0]), Id(args[1]), Id(args[2]), Int(args[4])); break;
            case "reqSpinButtonFUE": TutorialSpin(Int(args[0]), Id(args[1]), Int(args[2])); break;
            case "reqMFBCheck": ChooseBar(Int(args[0])); break;
            case "reqEndOfSpinsReward": GiveEndOfSpins(); break;
            case "reqVideoViewCompleted": GiveAdvert(Int(args[0]), Int(args[1])); break;
            case "reqSpinsVideoViewCompleted": Call("onReqSpinsVideoViewCompleted"); break;
            case "reqUpgradeBundlesReward": GiveUpdate(); break;
            case "reqMissingResourcesReward": GiveMissingResources(); break;

            // Attack and raid
            case "reqChangeAttackEnemyFromDBID": ChangeTarget(Id(args[0])); break;
            case "reqAttackEnemyFromDBID": Attack(Id(args[0]), Int(args[1])); break;
            case "reqRaidTimeLordFromDBID": Raid(Int(args[1])); break;
            case "reqRaidTimeLordFromDBIDFUE": TutorialRaid(Id(args[2])); break;

            // Village and worlds
            case "reqBuildingUp": RaiseBuilding(Int(args[0]), Convert.ToUInt32(args[1])); break;
            case "reqExtraBuildingUp": RaiseExtraBuilding(); break;
            case "reqLevelUp": LevelUp(); break;
            case "reqWorldComplete": CompleteWorld(); break;
            case "reqChangeWorld": ChangeWorld(Int(args[0])); break;
            case "reqChangeViewWorld": ChangeView(Int(args[0]), Int(args[1])); break;
            case "reqIslandEventComplete": CompleteIslandEvent((bool)args[0], Int(args[1])); break;
            case "reqPuzzleComplete": CompletePuzzle(Int(args[0])); break;
            case "reqSetBitStorage": SetWorldBits(Int(args[0]), Id(args[1])); break;

            // Statues
            case "reqCollectionComplete": CompletePack(Int(args[0])); break;
            case "reqEmptyCollectionFromDBID": ShowMissingStatues(Id(args[0])); break;
            // Both gift requests end in SendStatues, which takes many friends and many statues:
            // this one wraps a single friend in a list, the next wraps a single statue.
            case "reqSendGiftStatues": SendStatues([Id(args[0])], ToStatues((IEnumerable<object>)args[1])); break;
            case "reqSendGiftStatueToUsers": SendStatues(Ids(args[0]), ToStatues([args[1]])); break;
            case "reqAddFUEStatue": GiveTutorialStatue(); break;

            // Daily things
            case "reqUseDailyBonus": PickDailyBonus(Int(args[0])); break;
            case "reqIncRewardsCalendarProgress": ClaimCalendar(); break;
            case "reqUseDailyQuest": UseQuest(Int(args[0]), (StatusMask)Int(args[1])); break;
            case "reqUseDailyQuestMainProgress": ClaimQuestBar(); break;

            // Friends and inbox
            case "friendInviteAccept": AcceptFriend(Id(args[0])); break;
            case "reqRemoveFriend": RemoveFriend(Id(args[0])); break;
            case "reqSendGift": SendGifts([Id(args[0])]); break;
            case "reqSendGifts": SendGifts(Ids(args[0])); break;
            case "reqSendInviteDBID": Invite(Ids(args[0])); break;
            case "reqGetMyFacebookFriendsList": Call("onReqGetMyFacebookFriendsList", Strangers().Take(8)); break;
            case "reqRefferalOwnerRegistration": ThankReferrer(Id(args[0])); break;
            case "reqUseEvent": UseInbox(Id(args[0]), (bool)args[1]); break;
            case "useSupportGifts": TakeSupportGift(); break;
            case "usePushGifts": TakePushGift(); break;
            case "reqEventRewardLink": UseRewardLink(Int(args[0])); break;
            // The time is taken from Now and not from the request; the next case does the same for
            // its own field.
            case "reqEventInstaLastTime": _data.PhotoTime = Now; Push("event_insta_last_time"); break;
            case "reqEventFBLastTime": _data.FollowTime = Now; Push("event_fb_last_time"); break;
            case "reqQxConnect": GiveUpgrade(); break;

            // Helpers, store
            case "setHelper": ChooseHelper(Int(args[0])); break;
            case "reqEatFood": FeedHelper(Int(args[0])); break;
            case "buyStoreOffer": Buy(Int(args[0]), (string)args[1], Int(args[2]), Int(args[3])); break;
            case "buySpecialOffer": BuySpecial(Int(args[0]), (string)args[1]); break;
            case "reqSOFirstTime": StartFirstOffer(); break;

            // Leaderboards, tournaments
            case "reqLiderBoard": ShowLeaders(Int(args[0])); break;
            case "reqTournamentBoard": ShowTournament(); break;
            case "reqOldTournamentPlaceByID": Call("onReqOldTournamentPlaceByID", _data.TournamentPlace); break;
            case "reqUseTournamentReward": ClaimTournament(); break;

            // Tutorials
            case "fueSetStages": SetTutorialStage(Int(args[0]), Int(args[1]), Int(args[2])); break;
            // Bits are only added, so finishing the same step twice changes nothing.
            case "fueComplete": _data.TutorialMask |= (uint)Int(args[0]); Push("fue_mask_complete"); break;
            // The mask limits what can be taken back: bits of the argument outside
            // TournamentTutorial are ignored and stay set.
            case "fueUncomplete": _data.TutorialMask &= ~((uint)Int(args[0]) & TournamentTutorial); Push("fue_mask_complete"); break;
            case "reqAddFUESpin": AddTutorialSpins(Int(args[0])); break;

            // Marks of analytics events already reported
            case "reqAnalyticsAppsFlyerAddEvent": _data.AppsFlyerEvents |= Id(args[0]); Push("analytics_apps_flyer_events"); break;
            case "reqAnalyticsFbAddEvent": _data.FacebookEvents |= Id(args[0]); Push("analytics_fb_events"); break;
            case "reqAnalyticsDev2DevAddEvent": _data.Dev2DevEvents |= Id(args[0]); Push("analytics_dev2dev"); break;

            // Nothing waits for an answer to these.
            case "reqAddToBattlesQueue" or "reqDeleteFromBattlesQueue" or "reqSendInviteCode" or "updateFUE": break;
            case "reqClanCreate" or "reqAddToClan" or "reqClanChangeName": break;

            case "cheatsSetBalance": ChooseBalance(Int(args[0])); break;
            // Names that match no case above end up here with their arguments untouched.
            default: AnswerDebug(method, args); break;
        }
    }

    /// <summary>What screens read while they open comes before the word that they may.</summary>
    private void StartSession()
    {
        PushLists();
        DelayLocationReward(ScreenStart);
        DelayBarEnd(ScreenStart);
        // _isUpgrade is sent once and then cleared, so a second request on the same object reports
        // false.
        Call("onReqOnClientEnabled", _isUpgrade);
        _isUpgrade = false;
    }

    /// <summary>
    /// Sends whole lists, not differences, so it needs no knowledge of what the client already
    /// holds.
    /// </summary>
    private void PushLists()
    {
        PushGameEvents();
        PushCollections();
        PushAllQuests();
        PushSupportGifts();
        PushPushGifts();
        PushRaidTarget();
    }

    /// <summary>
    /// The name is cleaned and cut to 20 before the test, so one made only of spaces or control
    /// characters counts as empty and the old name stays. The push follows in either case, so the
    /// client is told also when its wish was refused.
    /// </summary>
    private void Rename(string name)
    {
        name = Clip(name, 20);
        if (name.Length > 0)
        {
            _data.Name = name;
        }

        Push("name");
    }

    /// <summary>
    /// An unsuitable icon is dropped whole and never shortened, since a cut address would point
    /// elsewhere. As with the name, the push comes after a refusal too.
    /// </summary>
    private void ChangeIcon(string icon)
    {
        // Built-in pictures and web addresses only: others would open this text as an address.
        if (icon.Length <= 500 && (icon.StartsWith("%faq%", StringComparison.Ordinal)
            || (Uri.TryCreate(icon, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")))
        {
            _data.Icon = icon;
        }

        Push("icon");
    }

    /// <summary>
    /// Lengths are counted in UTF-16 units, so a character outside the basic plane takes two of
    /// them. With a length of 20, if the unit at index 19 is the first half of such a pair, the cut
    /// falls at 19 instead.
    /// </summary>
    private static string Clip(string text, int length)
    {
        // Control characters go first, so that spaces hidden behind them are still reached by
        // Trim, and only what remains is measured.
        var clean = new string([.. text.Where(letter => !char.IsControl(letter))]).Trim();
        if (clean.Length <= length)
        {
            return clean;
        }

        // Never half of a character.
        return clean[..(char.IsHighSurrogate(clean[length - 1]) ? length - 1 : length)];
    }
}
