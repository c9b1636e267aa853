/*
 * Simulates one player over many days against running services and collects his income, tournament
 * places and faults. Play moves the stepped clock between two visits a day; a visit logs in, takes
 * what is due, repeats Act until it returns false, and then settles the quests. Ask passes the
 * calls in an answer to Take, which updates the fields that later steps decide on, such as
 * _strike, _quests and _fullPacks. Claim wraps requests for rewards and checks them against the
 * counts in Income. Wrong results found by Check go into Faults and do not stop the run.
 */
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>
/// Somebody who looks in every morning and evening, takes all that is due, does the quests, spins until nothing is left,
/// and builds. He asks for every reward twice. Once he stays away for some days.
/// </summary>
internal sealed partial class DailyPlayer(ServiceAddresses addresses, SteppedClock clock, Func<SettingsDocument> settings)
{
    /// <summary>
    /// Counted from 0, so he misses the 31st to the 33rd day, and a run of 30 days or fewer has no
    /// absence.
    /// </summary>
    private const int FirstDayAway = 30;
    private const int DaysAway = 3;

    private readonly IslandCountdown _island = new();
    private readonly Queue<int> _fullPacks = [];
    private List<Quest> _quests = [];
    private PlayerClient _client = null!;
    /// <summary>
    /// The strike that setAttackEnemy announced and that is still to be made; nothing means none is
    /// waiting. Act uses it up before it does anything else.
    /// </summary>
    private ESlot _strike = ESlot.nothing;
    private ulong _target;
    private bool _isLocationDone;
    /// <summary>
    /// True during the second ask of Claim, so that CountReward leaves a repeated reward out of the
    /// income.
    /// </summary>
    private bool _isRepeated;
    private int _pushGifts;

    /// <summary>
    /// Reads the settings while the player is being constructed, so the function must already
    /// return a document by then.
    /// </summary>
    public Income Income { get; } = new(settings().levels.Count);

    public List<ulong> Places { get; } = [];

    public List<string> Faults { get; } = [];

    public List<QuestType> OpenQuests { get; } = [];

    public int QuestDays { get; private set; }

    public int FullDays { get; private set; }

    /// <summary>The day on which there was nothing left to build; 0 if it never came.</summary>
    public int EndDay { get; private set; }

    /// <summary>
    /// Counts from 0 and indexes the levels directly; level limits in the settings are compared
    /// with Level + 1.
    /// </summary>
    public int Level => (int)Number("level");

    private SettingsDocument Settings => settings();

    private long Now => clock.Now.ToUnixTimeSeconds();

    /// <summary>
    /// The largest wish among the open quests wins: bet_x2 asks for 2, many spins or an attack for
    /// 1, the rest for 0, which leaves the choice to the bet table. DefaultIfEmpty gives 0 when no
    /// quest is open.
    /// </summary>
    private int Bet
    {
        get
        {
            // A quest may ask for a bet of its own, or for many spins.
            var wanted = _quests.Where(quest => !quest.IsDone).Select(TypeOf).Select(type => type switch
            {
                >= QuestType.daily_quest_type_bet_x2 and <= QuestType.daily_quest_type_bet_x4 => 2 + (type - QuestType.daily_quest_type_bet_x2),
                QuestType.daily_quest_type_sm_spins or QuestType.daily_quest_type_attack => 1,
                _ => 0,
            }).DefaultIfEmpty().Max();
            // At least one row must fit both the level and the spins, since Max throws on an empty
            // sequence.
            var offered = Settings.slot_xbets[0].data.Where(row => row.level <= Level + 1 && row.spins <= Number("spins")).Max(row => row.bets_multiplier);
            // A wish for 4 with only 3 spins left cannot be paid, so the offered bet is used
            // instead.
            return wanted > 0 && wanted <= Number("spins") ? wanted : offered;
        }
    }

    public async Task Play(int days)
    {
        for (var day = 0; day < days; day++)
        {
            if (day is >= FirstDayAway and < FirstDayAway + DaysAway)
            {
                clock.Pass(TimeSpan.FromDays(1));
                continue;
            }

            await Visit(isLast: false);
            clock.Pass(Until(20));
            await Visit(isLast: true);
            EndDay = EndDay == 0 && Level + 1 == Settings.levels.Count ? day + 1 : EndDay;
            clock.Pass(Until(8));
        }

        // Time to the next such hour of the day: at 08:30 Until(20) is (44 - 8.5) % 24 = 11.5
        // hours. Exactly on the hour it gives 0, not 24.
        TimeSpan Until(int hour) => TimeSpan.FromHours((24 + hour - clock.Now.TimeOfDay.TotalHours) % 24);
    }

    private async Task Visit(bool isLast)
    {
        using var client = await PlayerClient.Login(addresses, PlayerClient.Device("daily"));
        _client = client;
        await Ask("reqOnClientEnabled");
        clock.Pass(TimeSpan.FromSeconds(10));
        await TakeWhatIsDue();
        while (await Act())
        {
            clock.Pass(TimeSpan.FromSeconds(4));
        }

        await Watch(PlacementType.out_of_spins_on_slot_placement);
        while (await Act())
        {
            clock.Pass(TimeSpan.FromSeconds(4));
        }

        await MeetFriends();
        await EndQuests(isLast);
        clock.Pass(TimeSpan.FromSeconds(10));
        // Only Ask feeds Take, so this request lets calls that came due in the ten seconds be
        // counted; the goodbye below goes through Request and would not do that.
        await Ask("reqServerTime");
        await client.Request("reqGoodBye");
        await client.Connection.ExpectClosed();
    }

    private async Task TakeWhatIsDue()
    {
        if (Number("t_id") != 0 && Number("t_id") != Number("tc_id"))
        {
            var place = (ulong)(await Ask("reqOldTournamentPlaceByID")).Find(call => call.Name == "onReqOldTournamentPlaceByID").Arguments[0];
            Places.Add(place);
            Check(place > 0, "a tournament ended without a place");
            Check(Settings.events.Exists(entry => entry.id == Number("t_id") && entry.type == GameEventType.Tournament), "a result's tournament is unknown");
            await Claim(SettingRewardType.tournament_place, "reqUseTournamentReward", 1ul, 0);
        }

        // Whole days since 1970 plus 719163, so 2 January 1970 is 719164; both last-day properties
        // are compared on this scale.
        var today = (Now / 86400) + 719163;
        if (Number("rewards_calendar_last_day") < today && Level + 1 >= Settings.level_rewards_calendar)
        {
            await Claim(SettingRewardType.weeks_reward_calendar, "reqIncRewardsCalendarProgress");
            clock.Pass(TimeSpan.FromSeconds(3));
        }

        if (Number("last_day_daily_bonus") < today && Level + 1 >= Settings.level_daily_bonus)
        {
            await Claim(SettingRewardType.daily_bonus, "reqUseDailyBonus", 0);
        }

        if (Number("missing_resources_reward_last_time") + Settings.missing_resources_time_delay < Now)
        {
            await Claim(SettingRewardType.missing_resources, "reqMissingResourcesReward", 0);
        }

        await MeetFriends();
        // Take counts the gifts afresh from the answer: clearPushGifts sets 0 and each
        // addPushGiftsItem adds one, so 3 gifts followed by a clear and two items become 2.
        while (_pushGifts > 0)
        {
            var left = _pushGifts;
            await Ask("usePushGifts");
            Check(_pushGifts < left, "a gift for coming back stays");
        }

        await Watch(PlacementType.location_placement);
        await Watch(PlacementType.daily_quest_placement);
        await ServeHelper();
        while (_fullPacks.TryDequeue(out var pack))
        {
            await Claim(SettingRewardType.statues_pack_complete, "reqCollectionComplete", pack);
        }

        // FindAll returns a list of its own, so answers may change _quests during the loop. The
        // player himself reports these quests as completed, and EndQuests can claim them once the
        // answer shows them as done.
        foreach (var quest in _quests.FindAll(quest => TypeOf(quest) == QuestType.daily_quest_type_statue_ask))
        {
            await Ask("reqUseDailyQuest", (byte)quest.Id, (byte)StatusMask.Completed);
        }
    }

    /// <summary>One step: strikes, travels, builds or spins. False when nothing is left to do.</summary>
    private async Task<bool> Act()
    {
        if (_strike != ESlot.nothing)
        {
            var isAttack = _strike == ESlot.attack;
            // Cleared before asking, since the answer may set the next strike, which a later reset
            // would wipe out.
            _strike = ESlot.nothing;
            // The spins spent so far vary the target without any chance in it: after 12 spins a
            // raid picks 12 % 5 = 2.
            await (isAttack
                ? Ask("reqAttackEnemyFromDBID", _target, Income.SpinsSpent % BuildingsWord.Count, (byte)0)
                : Ask("reqRaidTimeLordFromDBID", _target, (byte)(Income.SpinsSpent % 5), 0ul));
            return true;
        }

        if (_isLocationDone)
        {
            _isLocationDone = false;
            await Travel();
            return true;
        }

        if (await Build())
        {
            return true;
        }

        if (Number("spins") == 0)
        {
            return false;
        }

        await Ask("reqSpinButton", Bet, 0ul, 0ul, 0ul, -1, 0);
        return true;
    }

    private async Task<bool> Build()
    {
        var word = (uint)_client.Properties["buildings"];
        var prices = Settings.levels[Level].building_prices;
        var top = Settings.worlds[(int)Number("current_world_id")].location[(int)Number("current_location_id")].building_level_count;
        // A whole building at level 2 costs prices[id][2], the step to level 3; a broken one at
        // level 2 costs the multiplier times prices[id][1], the price of the level it already has.
        // A broken building at level 0 and a whole one at the top offer no step.
        var steps = Enumerable.Range(0, BuildingsWord.Count)
            .Select(id => (Id: id, Level: BuildingsWord.Level(word, id), IsBroken: BuildingsWord.IsBroken(word, id)))
            .Where(step => step.IsBroken ? step.Level > 0 : step.Level < top)
            .Select(step => (step.Id, Price: step.IsBroken ? (long)(Settings.multiplier_price_to_fix_building * prices[step.Id][step.Level - 1]) : prices[step.Id][step.Level]))
            .ToList();
        if (steps.Count == 0 || steps.Min(step => step.Price) > Number("coins"))
        {
            return false;
        }

        await Ask("reqBuildingUp", steps.MinBy(step => step.Price).Id, word);
        // Read again from the properties, because word still holds the buildings as they were
        // before the request.
        if (BuildingsWord.IsFinished((uint)_client.Properties["buildings"], top))
        {
            // The island's own reward comes a little later.
            clock.Pass(TimeSpan.FromSeconds(4));
            await Ask("reqServerTime");
            _isLocationDone = true;
        }

        return true;
    }

    private async Task Travel()
    {
        // Taken before the requests, which may change both properties; the loop below needs the
        // world he came from for its comparison.
        var (world, location) = ((int)Number("current_world_id"), (int)Number("current_location_id"));
        await Ask("reqExtraBuildingUp");
        if (location + 1 < Settings.worlds[world].location.Count)
        {
            await Ask("reqLevelUp");
        }
        else
        {
            await Ask("reqPuzzleComplete", world);
            await Ask("reqWorldComplete");
            // Worlds are tried in order until the current one changes; if none lets him in, he
            // stays where he is.
            for (var next = 0; next < Settings.worlds.Count && Number("current_world_id") == world; next++)
            {
                await Ask("reqChangeWorld", next);
            }
        }

        // Settles the countdown that CountReward feeds at location_complete. A won event goes
        // through Claim and its checks, while a lost one is only reported with 0, as no reward is
        // expected.
        if (_island.Settle(Now, Settings, IslandBits()) is { } outcome)
        {
            await (outcome.IsWon
                ? Claim(SettingRewardType.reward_type_event_island, "reqIslandEventComplete", (byte)1, outcome.Id)
                : Ask("reqIslandEventComplete", (byte)0, outcome.Id));
        }
    }

    private ulong IslandBits() => (ulong)((List<object>)_client.Properties["bit_storage"])[(int)BitStorageSlot.complete_slot_type_island];

    private async Task ServeHelper()
    {
        var helpers = ((List<object>)_client.Properties["helpers"]).Cast<Dictionary<string, object>>().ToList();
        // Helpers are numbered from 1: with statuses 1, 0, 1, 0 the last match has index 2 and
        // best is 3. If none has status 1, -1 + 1 gives 0 and both steps below are skipped.
        var best = helpers.FindLastIndex(helper => Convert.ToInt32(helper["status"]) == 1) + 1;
        if (best > 0 && Number("helper_current") != best)
        {
            await Ask("setHelper", best);
        }

        var foods = ((List<object>)_client.Properties["helper_foods"]).Select(Convert.ToInt32).ToList();
        // Picks the first kind of food in stock, and only once the helper's end time has passed.
        if (best > 0 && foods.FindIndex(count => count > 0) is >= 0 and var kind && Number("helper_end_time") < Now)
        {
            await Ask("reqEatFood", kind);
        }
    }

    private async Task Watch(PlacementType place) =>
        await Claim(SettingRewardType.video_ads, "reqVideoViewCompleted", (byte)Settings.ad_placement.Find(row => row.placement == place)!.id, (byte)1);

    private async Task EndQuests(bool isLast)
    {
        // Works on a copy, because each answer may replace entries of _quests while the loop runs.
        foreach (var quest in _quests.ToArray().Where(quest => quest is { IsDone: true, IsClaimed: false }))
        {
            await Claim(SettingRewardType.quest_item_reward, "reqUseDailyQuest", (byte)quest.Id, (byte)StatusMask.Claimed);
        }

        if (!isLast || _quests.Count == 0)
        {
            await ExchangeQuests();
            return;
        }

        QuestDays++;
        Check(_quests.Count == 5, $"a day with {_quests.Count} quests");
        OpenQuests.AddRange(_quests.Where(quest => !quest.IsClaimed).Select(TypeOf));
        if (_quests.TrueForAll(quest => quest.IsClaimed))
        {
            FullDays++;
            await Claim(SettingRewardType.daily_quest_reward, "reqUseDailyQuestMainProgress");
        }
    }

    /// <summary>What could not be done by noon makes way for something else.</summary>
    private async Task ExchangeQuests()
    {
        foreach (var quest in _quests.ToArray().Where(quest => quest is { IsDone: false, IsExchanged: false }))
        {
            await Ask("reqUseDailyQuest", (byte)quest.Id, (byte)StatusMask.Refresh);
            Check(!_quests.Exists(other => other.Id == quest.Id), "a quest could not be exchanged");
        }
    }

    private QuestType TypeOf(Quest quest) => Settings.daily_quests.Find(row => row.id == quest.Id)!.type;

    /// <summary>Asks twice: the reward must come, and must not come again.</summary>
    private async Task Claim(SettingRewardType type, string method, params object[] arguments)
    {
        // Only rewards with goods raise this count, so an answer with an empty reward fails the
        // check below.
        var before = Income.Claims([type]);
        await Ask(method, arguments);
        Check(Income.Claims([type]) > before, $"{method} brought no {type}");
        var (coins, spins) = (Number("coins"), Number("spins"));
        _isRepeated = true;
        await Ask(method, arguments);
        _isRepeated = false;
        // Any change of coins or spins during the second ask is a fault: with 500 coins before it,
        // there must be 500 after it.
        Check((coins, spins) == (Number("coins"), Number("spins")), $"{method} paid twice");
    }

    private void Check(bool isRight, string fault)
    {
        if (!isRight)
        {
            Faults.Add($"{clock.Now:d MMM HH:mm}, island {Level + 1}: {fault}");
        }
    }

    private long Number(string property) => Convert.ToInt64(_client.Properties[property]);

    private async Task<List<(string Name, object[] Arguments)>> Ask(string method, params object[] arguments)
    {
        var calls = await _client.Ask(method, arguments);
        foreach (var (name, args) in calls)
        {
            Take(name, args);
        }

        return calls;
    }

    private void Take(string method, object[] args)
    {
        switch (method)
        {
            case "setAttackEnemy":
                var enemy = (Dictionary<string, object>)args[0];
                _strike = (ESlot)Convert.ToInt32(enemy["reward_type"]);
                _target = Convert.ToUInt64(((Dictionary<string, object>)enemy["user_info"])["dbid"]);
                break;
            // Wins from spins, attacks and raids are counted here as a share of the island's cost:
            // 5000 coins where the cost is 100000 add 0.05. Coins from other sources are passed
            // over.
            case "setCoins" when (EFrom)Convert.ToInt32(args[2]) is EFrom.spin or EFrom.attack or EFrom.we_are_raid:
                Income.CountWin(Level, Convert.ToDouble(args[1]) / Economy.Cost(Settings, Level));
                break;
            case "setSpins": Income.CountSpins(Level, (EFrom)Convert.ToInt32(args[2]), Convert.ToInt64(args[1])); break;
            case "drawReward": CountReward(args[0]); break;
            case "drawRewardList": ((List<object>)args[0]).ForEach(CountReward); break;
            case "clearCollections": _fullPacks.Clear(); _statues.Clear(); break;
            case "addColletionItem": Shelve((Dictionary<string, object>)args[0]); break;
            case "addEvent": _letters.Add((Dictionary<string, object>)args[0]); break;
            case "clearPushGifts": _pushGifts = 0; break;
            case "addPushGiftsItem": _pushGifts++; break;
            case "clearDailyQuest": _quests = []; break;
            case "addDailyQuest": _quests.Add(Quest.Read(args[0])); break;
            // The first argument is the position in the list, not the quest's id, so the order in
            // which addDailyQuest filled the list matters.
            case "updateDailyQuest": _quests[Convert.ToInt32(args[0])] = Quest.Read(args[1]); break;
        }
    }

    /// <summary>
    /// Full means unlocked, reward not yet taken, and at least one of each statue; counts of [1, 0,
    /// 2] are not full.
    /// </summary>
    private static bool IsFull(Dictionary<string, object> pack) =>
        Convert.ToInt32(pack["is_unlock"]) > 0 && Convert.ToInt32(pack["is_reward_for_collection"]) == 0
        && ((List<object>)pack["statues"]).TrueForAll(count => Convert.ToInt32(count) > 0);

    private void CountReward(object record)
    {
        var reward = (Dictionary<string, object>)record;
        var elements = ((List<object>)reward["elements"]).Cast<Dictionary<string, object>>().ToLookup(
            element => (ERewardElementType)Convert.ToInt32(element["type"]), element => Convert.ToInt64(element["amount"]));
        var type = (SettingRewardType)Convert.ToInt32(reward["type"]);

        // Without goods it says that nothing was due; what never comes at all is missed at the end.
        if (type == SettingRewardType.location_complete)
        {
            // Stands ahead of the filter below, so the countdown hears of the location even when
            // the reward is empty or repeated.
            _island.Complete(Now, Settings, IslandBits());
        }

        if (!_isRepeated && elements.Count > 0)
        {
            Income.Count(type, Level, elements[ERewardElementType.coins].Sum() / Economy.Cost(Settings, Level), elements[ERewardElementType.spins].Sum());
        }
    }

    /// <summary>
    /// Status is a mask, so a quest can be completed and claimed at once. A change of status
    /// arrives as a new Quest that replaces the old one in the list.
    /// </summary>
    private sealed record Quest(int Id, StatusMask Status)
    {
        public bool IsDone => Status.HasFlag(StatusMask.Completed);

        public bool IsExchanged => Status.HasFlag(StatusMask.Refresh);

        public bool IsClaimed => Status.HasFlag(StatusMask.Claimed);

        public static Quest Read(object record)
        {
            var quest = (Dictionary<string, object>)record;
            return new Quest(Convert.ToInt32(quest["quest_id"]), (StatusMask)Convert.ToInt32(quest["status"]));
        }
    }
}
