using System.Collections;
using Velmora.GameData;
using Velmora.Services;

namespace Velmora.Bench;

/// <summary>
/// A sensible player: spins while there are spins, builds what he can pay for, cheapest first, and comes back
/// when the spins are full again. Half of them raise the bet as far as the button allows.
/// </summary>
internal sealed class EconomyPlayer(GameRules game, SteppedClock clock, ulong id) : IClientLink
{
    private const int MostSpins = 3000;

    private static readonly (int Needs, int Bet, int Level)[] Bets = [(300, 10, 5), (100, 5, 3), (30, 3, 2), (10, 2, 1), (0, 1, 1)];

    private readonly IPlayer _player = game.Open(id);
    private readonly bool _isBold = id % 2 == 0;
    private long _coins;
    private long _spins;
    private uint _buildings;
    private int _level;
    private int _world;
    private int _location;
    private int _finishedWorlds;
    private bool _isRefused;
    private ESlot _strike = ESlot.nothing;
    private ulong _target;

    public List<int> Spins { get; } = [];

    public List<double> Days { get; } = [];

    public Dictionary<ESlot, Outcome> Outcomes { get; } = [];

    public int TotalSpins { get; private set; }

    public bool IsStuck { get; private set; }

    public void Play(int locations)
    {
        _player.Login(this, isUpgrade: false);
        var settings = GameSettings.Value;
        while (Spins.Count < locations)
        {
            var start = clock.Now;
            var spent = 0;
            var place = settings.worlds[_world].location[_location];
            while (!BuildingsWord.IsTop(_buildings, place.building_level_count) && spent < MostSpins)
            {
                if (!Build(settings.levels[_level], place.building_level_count))
                {
                    spent += Spin();
                }
            }

            IsStuck |= spent >= MostSpins;
            Spins.Add(spent);
            Days.Add((clock.Now - start).TotalDays);
            if (IsStuck)
            {
                Spins.AddRange(Enumerable.Repeat(MostSpins, locations - Spins.Count));
                Days.AddRange(Enumerable.Repeat(Days[^1], locations - Days.Count));
                break;
            }

            Travel(settings);
        }

        _player.Logout();
    }

    public void SetProperty(string name, object value)
    {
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
                _strike = (ESlot)(int)enemy["reward_type"]!;
                _target = (ulong)((IDictionary)enemy["user_info"]!)["dbid"]!;
                Count(_strike);
                break;
            case "onReqBuildingUp": _isRefused = !(bool)args[0]; break;
        }
    }

    private bool Build(Level row, int top)
    {
        var cheapest = -1;
        var price = long.MaxValue;
        for (var building = 0; building < BuildingsWord.Count; building++)
        {
            var level = BuildingsWord.Level(_buildings, building);
            var isBroken = BuildingsWord.IsBroken(_buildings, building);
            var cost = isBroken ? row.building_prices[building][level - 1] / 4 : level < top ? row.building_prices[building][level] : long.MaxValue;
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
        return !_isRefused;
    }

    private int Spin()
    {
        while (_spins == 0)
        {
            clock.Pass(TimeSpan.FromHours(2));
            game.Tick();
        }

        var bet = _isBold ? Array.Find(Bets, row => _spins >= Math.Max(row.Needs, row.Bet) && _level + 1 >= row.Level).Bet : 1;
        clock.Pass(TimeSpan.FromSeconds(4));
        _player.Handle("reqSpinButton", [bet, 0UL, 0UL, 0UL, -1, 0]);
        TotalSpins++;
        if (!game.PaysStrikesAtOnce)
        {
            Strike();
        }

        return bet;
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

    private void Travel(SettingsDocument settings)
    {
        if (_location + 1 < settings.worlds[_world].location.Count)
        {
            _player.Handle("reqLevelUp", []);
        }
        else
        {
            _player.Handle("reqWorldComplete", []);
            _player.Handle("reqChangeWorld", [++_finishedWorlds]);
        }
    }

    private void Count(ESlot kind)
    {
        // A full rack of shields turns a shield into spins; to the player it is still the shields that came.
        kind = kind == ESlot.shield_energy ? ESlot.shield : kind;
        var seen = Outcomes.GetValueOrDefault(kind);
        Outcomes[kind] = new Outcome(seen.Count + 1, TotalSpins, Math.Max(seen.LongestWait, TotalSpins - seen.Last));
    }

    internal readonly record struct Outcome(int Count, int Last, int LongestWait);

    private static class GameSettings
    {
        public static readonly SettingsDocument Value = GameDesign.Create(SteppedClock.Start);
    }
}
