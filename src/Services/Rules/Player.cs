using System.Text.Json;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>One player's rules. Each part of this class is one feature of the game.</summary>
internal sealed partial class Player : IPlayer
{
    private readonly GameRules _game;
    private readonly PlayerData _data;
    private IClientLink? _link;
    private bool _isUpgrade;

    public Player(GameRules game, PlayerData data)
    {
        _game = game;
        _data = data;
        MatchSettings();
    }

    public ulong DbId => _data.DbId;

    public bool IsOnline => _link is not null;

    private SettingsDocument Settings => _game.Settings;

    private long Now => _game.Now;

    private Level LevelRow => Settings.levels[Math.Min(_data.Level, Settings.levels.Count - 1)];

    /// <summary>The level as players count it, and as the settings' limits mean it.</summary>
    private int ShownLevel => _data.Level + 1;

    public static PlayerData CreateData(GameRules game, ulong dbid, ulong seed) => new()
    {
        DbId = dbid,
        Chance = Services.Chance.Mix(Services.Chance.Mix(seed) ^ dbid),
        Name = FirstName.Of(dbid - GameSetup.FirstPlayerId + 1),
        Icon = "%faq%0",
        Registered = game.Now,
        LastSeen = game.Now,
        ArrivedAt = game.Now,
        Day = game.Today,
        MissingResourcesTime = game.Now,
        Spins = StartValues.Spins,
        Coins = StartValues.Coins,
        SpinsAddTime = game.Now + game.Settings.spins_add_time,
        TutorialMask = StartValues.TutorialMask,
        StatuesToSend = StartValues.StatuesADay,
        StatuesToSendTime = game.Now,
        NextVisit = StartValues.SpinsBetweenVisits,
        Friends = [.. Bots.Regular.Take(StartValues.Friends).Select(id => new PlayerData.FriendData { DbId = id })],
    };

    public string Save() => JsonSerializer.Serialize(_data);

    public void Login(IClientLink link, bool isUpgrade)
    {
        _link = null;
        SettleAbsence();
        _isUpgrade = isUpgrade;
        if (isUpgrade && !_data.IsUpgraded)
        {
            _data.IsUpgraded = true;
            _data.QxReward = 1;
        }

        _link = link;
        PushProperties();
        _data.LastSeen = Now;
    }

    public void Return()
    {
        PushProperties();
        PushLists();
    }

    public void Logout()
    {
        _link = null;
        _data.LastSeen = Now;
        Changed();
    }

    /// <summary>What happens by itself: refills, new days, rewards and answers that were due.</summary>
    public void KeepTime()
    {
        WatchClock();
        Refill();
        PayDueLocationReward();
        TakeAnswers();
        StartDay();
        PushCalendar();
        WatchTournament();
        WatchBar();
        PayDueBarEnd();
        OfferAnew();
        StartFirstOfferInTime();
    }

    /// <summary>Catches up with the time away, and closes what a lost connection left open.</summary>
    private void SettleAbsence()
    {
        ForgetTheFuture();
        SettleStrike();
        DelayLocationReward(LongestStart);
        DelayBarEnd(LongestStart);
        KeepTime();
        ReceiveAbsentVisits();
        ForgetUnpaidWorlds();
        MakeGoodForPicks();
        if (Now - _data.LastSeen > 2 * 86400 && _data.PushGifts.Count == 0)
        {
            _data.PushGifts.Add(Now - _data.LastSeen > 7 * 86400 ? 2 : 1);
        }
    }

    /// <summary>Lists that have an entry for each row of the settings grow with them.</summary>
    public void MatchSettings()
    {
        while (_data.Worlds.Count < Settings.worlds.Count)
        {
            _data.Worlds.Add(new PlayerData.WorldData { Index = _data.Worlds.Count == 0 ? 1 : 0 });
        }

        while (_data.HelperStatus.Count < Settings.helpers_list.Count)
        {
            _data.HelperStatus.Add(0);
        }

        for (var pack = _data.Packs.Count; pack < Settings.collections.Count; pack++)
        {
            _data.Packs.Add(new PlayerData.PackData { Counts = [.. Settings.collections[pack].cards.Select(_ => 0)] });
        }

        OpenPacks();
    }

    private int Roll(int limit)
    {
        _data.Chance += 0x9E3779B97F4A7C15;
        return Services.Chance.Of(limit, _data.Chance);
    }

    /// <summary>The first item whose share of the total the dice hit; null when nothing has a weight.</summary>
    private T? Pick<T>(IReadOnlyList<T> items, Func<T, int> weight)
        where T : class
    {
        var total = 0;
        for (var i = 0; i < items.Count; i++)
        {
            total += weight(items[i]);
        }

        if (total <= 0)
        {
            return null;
        }

        var roll = Roll(total);
        for (var i = 0; i < items.Count; i++)
        {
            roll -= weight(items[i]);
            if (roll < 0)
            {
                return items[i];
            }
        }

        return null;
    }

    private void PushProperties()
    {
        foreach (var property in AccountInterface.Properties)
        {
            Push(property.Name);
        }
    }

    private void Push(string property)
    {
        _link?.SetProperty(property, Value(property));
        Changed();
    }

    private void Call(string method, params object[] args) => _link?.Call(method, args);

    private void Changed() => _game.MarkChanged(this);
}
