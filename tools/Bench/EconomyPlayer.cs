/*
 * Plays one player as a client of the game rules: requests go out through Handle, and answers come
 * back through SetProperty and Call, which copy them into fields. Play is the main loop: Build
 * while something can be paid, otherwise Spin, and Travel once the location is done. Spin calls
 * Rest when the spins are gone and Strike after each press. Fields are read right after Handle, so
 * the code relies on the answers having come by the time Handle returns. Economy prints the public
 * lists and dictionaries.
 */
using System.Collections;
using Velmora.GameData;
using Velmora.Services;

namespace Velmora.Bench;

/// <summary>
/// A sensible player: spins while there are spins, repairs and builds what he can pay for, cheapest first, adds the
/// extra building, claims what is due, and comes back four times a day. Half of them raise the bet as
/// far as the button allows; some also spend what the trial card pays in a week, each on goods of one kind.
/// </summary>
internal sealed class EconomyPlayer(GameRules game, SettingsDocument settings, SteppedClock clock, ulong id) : IClientLink
{
    /// <summary>
    /// The limit for one location, counted in spins bet, not in presses. A player who reaches it
    /// counts as stuck and plays no further.
    /// </summary>
    private const int MostSpins = 5000;

    /// <summary>Cents that the trial card pays in a week.</summary>
    private const ulong WeeklyMoney = 3000;

    /// <summary>
    /// Searched from the top, so the highest bet that fits is taken. With 120 spins at level index
    /// 3 the second row gives 5; at index 1 it fails on the level and the third gives 3. The last
    /// row fits whoever has a spin, so the search finds a row.
    /// </summary>
    private static readonly (int Needs, int Bet, int Level)[] Bets = [(300, 10, 5), (100, 5, 3), (30, 3, 2), (10, 2, 1), (0, 1, 1)];

    private readonly IPlayer _player = game.Open(id);
    private readonly bool _isBold = id % 2 == 0;
    private readonly Queue<int> _fullPacks = [];
    private readonly HashSet<(int Event, string Asset)> _boughtOffers = [];
    private long _coins;
    private long _spins;
    private uint _buildings;
    private int _level;
    private int _world;
    private int _location;
    private int _finishedWorlds;
    private DateTimeOffset _nextMoney;
    private int _trips;
    private int _purchases;
    private bool _isRefused;
    private ESlot _strike = ESlot.nothing;
    private ulong _target;

    /// <summary>
    /// Ids with remainder 3, 5 or 7 by 8 give the values 1, 2 and 3; the other five give 0. Buyers
    /// thus have odd ids, while only even ids raise the bet, so no buyer is bold.
    /// </summary>
    public Shopping Shopping { get; } = (Shopping)(id % 8 / 2 * (id % 2));

    public List<int> Spins { get; } = [];

    public List<double> Days { get; } = [];

    public Dictionary<ESlot, Outcome> Outcomes { get; } = [];

    /// <summary>Coins won and spent by their cause, in locations: each amount is a share of what its location cost.</summary>
    public Dictionary<EFrom, double> Balance { get; } = [];

    /// <summary>Spins won and spent by their cause.</summary>
    public Dictionary<EFrom, long> SpinBalance { get; } = [];

    /// <summary>What others did to the player.</summary>
    public Dictionary<EEventType, int> Visits { get; } = [];

    public int TotalSpins { get; private set; }

    public bool IsStuck { get; private set; }

    public void Play(int locations)
    {
        _player.Login(this, isUpgrade: false);
        while (Spins.Count < locations)
        {
            var start = clock.Now;
            var spent = 0;
            // When nothing can be built, a spin adds at least 1 to the spent ones, so the loop
            // ends even if the location is never finished.
            while (!IsDone() && spent < MostSpins)
            {
                if (!Build())
                {
                    spent += Spin();
                }
            }

            IsStuck |= spent >= MostSpins;
            Spins.Add(spent);
            Days.Add((clock.Now - start).TotalDays);
            if (IsStuck)
            {
                // Economy reads every player at every location, so the lists are filled up, the
                // spins with the limit and the days with the last value.
                Spins.AddRange(Enumerable.Repeat(MostSpins, locations - Spins.Count));
                Days.AddRange(Enumerable.Repeat(Days[^1], locations - Days.Count));
                break;
            }

            Travel();
        }

        _player.Logout();
    }

    public void SetProperty(string name, object value)
    {
        // The casts to uint and int unbox and throw unless the value has exactly that type, while
        // coins and spins may come as any number type. Other names are ignored.
        switch (name)
        {
            case "coins": _coins = Convert.ToInt64(value); break;
            case "spins": _spins = Convert.ToInt64(value); break;
            case "buildings": _buildings = (uint)value; break;
            case "level": _level = (int)value; break;
            case "current_world_id": _world = (int)value; break;
            case "current_location_id": _location = (int)value; break;
        }
    }

    public void Call(string method, params object[] args)
    {
        switch (method)
        {
            case "onReqSpinButton":
                var result = (IDictionary)args[0];
                Count((ESlot)(int)result["reward_type"]!);
                break;
            case "setAttackEnemy":
                var enemy = (IDictionary)args[0];
                // Only noted here; Strike acts on it after the Handle call of the spin has
                // returned.
                _strike = (ESlot)(int)enemy["reward_type"]!;
                _target = (ulong)((IDictionary)enemy["user_info"]!)["dbid"]!;
                Count(_strike);
                break;
            case "onReqBuildingUp" or "onReqExtraBuildingUp": _isRefused = !(bool)args[0]; break;
            case "setCoins":
                var from = (EFrom)(int)args[2];
                // Dividing by the cost at the level last received lets amounts from cheap and dear
                // locations be added up.
                Balance[from] = Balance.GetValueOrDefault(from) + ((long)args[1] / Economy.Cost(settings, _level));
                break;
            case "setSpins":
                var cause = (EFrom)(int)args[2];
                SpinBalance[cause] = SpinBalance.GetValueOrDefault(cause) + (long)args[1];
                break;
            case "isMeAchtung":
                var visit = (EEventType)(int)args[0];
                Visits[visit] = Visits.GetValueOrDefault(visit) + 1;
                break;
            case "clearCollections": _fullPacks.Clear(); break;
            // Queues a pack when none of its statues is missing and its reward is not yet taken;
            // Travel claims it.
            case "addColletionItem" when args[0] is IDictionary pack && !(bool)pack["is_reward_for_collection"]! && ((List<int>)pack["statues"]!).TrueForAll(count => count > 0):
                _fullPacks.Enqueue((int)pack["id"]!);
                break;
        }
    }

    private int Top => settings.worlds[_world].location[_location].building_level_count;

    private bool IsDone() => BuildingsWord.IsFinished(_buildings, Top);

    private bool Build()
    {
        var row = settings.levels[_level];
        var cheapest = -1;
        var price = long.MaxValue;
        for (var building = 0; building < BuildingsWord.Count; building++)
        {
            var level = BuildingsWord.Level(_buildings, building);
            var isBroken = BuildingsWord.IsBroken(_buildings, building);
            // A repair costs a multiple of the price of the level the building has, a new level
            // the next price. With a multiplier of 0.5 and prices of 100 and 300, a building at
            // level 1 costs 50 if broken and 300 if sound. At the top level long.MaxValue rules it
            // out, as no coins reach that.
            var cost = isBroken ? (long)(settings.multiplier_price_to_fix_building * row.building_prices[building][level - 1])
                : level < Top ? row.building_prices[building][level]
                : long.MaxValue;
            if (cost < price)
            {
                (cheapest, price) = (building, cost);
            }
        }

        if (price > _coins)
        {
            return false;
        }

        _player.Handle("reqBuildingUp", [cheapest, _buildings]);
        // A refusal counts as nothing built, so Play spins instead of sending the same request
        // again without end.
        return !_isRefused;
    }

    private int Spin()
    {
        while (_spins == 0)
        {
            Rest();
        }

        var bet = _isBold ? Array.Find(Bets, row => _spins >= Math.Max(row.Needs, row.Bet) && _level + 1 >= row.Level).Bet : 1;
        clock.Pass(TimeSpan.FromSeconds(4));
        _player.Handle("reqSpinButton", [bet, 0UL, 0UL, 0UL, -1, 0]);
        // Raised after Handle, so Count sees the number of presses before this one.
        TotalSpins++;
        Strike();

        return bet;
    }

    /// <summary>
    /// Six hours a rest make four visits a day. The date for money starts at its lowest value, so
    /// the first rest already brings some; what is not spent is not kept for the next week.
    /// </summary>
    private void Rest()
    {
        _player.Logout();
        clock.Pass(TimeSpan.FromHours(6));
        _player.Login(this, isUpgrade: false);
        if (Shopping != Shopping.None && clock.Now >= _nextMoney)
        {
            _nextMoney = clock.Now.AddDays(7);
            // Raised before shopping, so a buyer of packs takes spins on the first trip, coins on
            // the second, and so on in turn.
            _trips++;
            Shop();
        }
    }

    /// <summary>The dearest goods first, until nothing more can be paid.</summary>
    private void Shop()
    {
        var money = WeeklyMoney;
        // Wishes are asked for anew after each purchase, as an offer sold once drops out. With
        // offers at 1999, 999 and 499, the 3000 cents buy the first two and leave 2; MaxBy then
        // finds none, gives null and ends the loop.
        while (Wishes().Where(offer => offer.price <= money).MaxBy(offer => offer.price) is { } wish)
        {
            money -= wish.price;
            var payment = $"{id} {_purchases++}";
            if (wish is SpecialOffer)
            {
                // The id of the event is part of the key, so an offer of the same name can be
                // bought again in another event.
                _boughtOffers.Add((EventOf(wish), wish.asset_name));
                _player.Handle("buySpecialOffer", [wish.id, payment, 1]);
                continue;
            }

            _player.Handle("buyStoreOffer", [wish.id, payment, 1, 0, 1f]);
            if (Shopping == Shopping.Cards)
            {
                _player.Handle("reqUseDailyBonus", [1]);
            }
        }
    }

    private IEnumerable<IAPProductBase> Wishes() => Shopping switch
    {
        Shopping.Packs => settings.store_offers.Where(offer => offer.category_id
            == (_trips % 2 == 0 ? OfferCategory.StorePack_coins : OfferCategory.StorePack_spins) && offer.location == StoreOfferLocation.Store),
        Shopping.Cards => settings.store_offers.Where(offer => offer.location == StoreOfferLocation.DailyBonusButton),

        // What belongs to an event, or to newcomers, is sold once.
        _ => settings.special_offers.Where(offer => offer.level_min <= _level + 1 && _level + 1 <= offer.level_max
            && (offer.event_key.Length == 0 || EventOf(offer) > 0)
            && (offer.complete_mask == 0 || !_boughtOffers.Contains((EventOf(offer), offer.asset_name)))),
    };

    /// <summary>
    /// Gives the id of the event that runs now under the offer's key, or 0 if there is none; the
    /// end time no longer belongs to it. Only a SpecialOffer may be passed, or the cast throws.
    /// </summary>
    private int EventOf(IAPProductBase offer)
    {
        var now = clock.Now.ToUnixTimeSeconds();
        return settings.events.Find(entry => entry.event_key == ((SpecialOffer)offer).event_key && entry.start_time <= now && now < entry.end_time)?.id ?? 0;
    }

    private void Strike()
    {
        if (_strike == ESlot.attack)
        {
            _player.Handle("reqAttackEnemyFromDBID", [_target, TotalSpins % BuildingsWord.Count, (byte)QuestType.daily_quest_type_attack]);
        }
        else if (_strike == ESlot.loot)
        {
            _player.Handle("reqRaidTimeLordFromDBID", [_target, (byte)(TotalSpins % 5), 0UL]);
        }

        _strike = ESlot.nothing;
    }

    /// <summary>With the extra building if the coins suffice, and with every reward that is due.</summary>
    private void Travel()
    {
        clock.Pass(TimeSpan.FromMinutes(2));
        _player.KeepTime();
        // Sent without looking at the coins. A refusal only sets _isRefused, which Build reads
        // after its own request has been answered.
        _player.Handle("reqExtraBuildingUp", []);

        // The capsule for one pack may hold what another lacks.
        while (_fullPacks.TryDequeue(out var pack))
        {
            _player.Handle("reqCollectionComplete", [pack]);
        }

        // The last location of a world needs three requests in place of one. The number sent with
        // the change counts the finished worlds: 1 after the first, then 2.
        if (_location + 1 < settings.worlds[_world].location.Count)
        {
            _player.Handle("reqLevelUp", []);
        }
        else
        {
            _player.Handle("reqPuzzleComplete", [_world]);
            _player.Handle("reqWorldComplete", []);
            _player.Handle("reqChangeWorld", [++_finishedWorlds]);
        }
    }

    private void Count(ESlot kind)
    {
        // A full rack of shields turns a shield into spins; to the player it is still the shields that came.
        kind = kind == ESlot.shield_energy ? ESlot.shield : kind;
        var seen = Outcomes.GetValueOrDefault(kind);
        // Outcomes at presses 3 and 10 are noted as 2 and 9, which makes a wait of 7. The first
        // wait runs from 0.
        Outcomes[kind] = new Outcome(seen.Count + 1, TotalSpins, Math.Max(seen.LongestWait, TotalSpins - seen.Last));
    }

    internal readonly record struct Outcome(int Count, int Last, int LongestWait);
}
