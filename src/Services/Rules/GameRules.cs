using System.Text.Json;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The game's rules: who plays, what time it is, and what changed.</summary>
public sealed class GameRules : IGame
{
    /// <summary>So many players are remembered before the first look for those who have gone.</summary>
    private const int FewPlayers = 1000;

    private readonly GameSetup _setup;
    private readonly Dictionary<ulong, Player> _players = [];
    private readonly List<Player> _opened = [];
    private readonly HashSet<Player> _changed = [];

    /// <summary>Marks of payments used since the start: the host may not have been able to save them yet.</summary>
    private readonly HashSet<string> _payments = [];

    /// <summary>Events that the debug panel has started.</summary>
    private readonly List<GameEvent> _started = [];

    private Dictionary<int, List<SlotsBalance>> _outcomes = [];
    private List<GameEvent> _running = [];
    private long _runningFrom;
    private long _runningUntil;
    private int _mostPlayers = FewPlayers;

    public GameRules(GameSetup setup)
    {
        _setup = setup;
        SettingsChanged(setup.SettingsJson);
    }

    /// <summary>The tables of all features; a fault in them ends the start.</summary>
    internal AccountRules Account { get; } = new([Player.Part, .. Feature.Parts]);

    internal SettingsDocument Settings { get; private set; } = null!;

    internal string SettingsJson { get; private set; } = "";

    internal Bots Bots { get; private set; } = null!;

    internal bool AllowsCheats => _setup.AllowsCheats;

    internal uint TutorialsToCome => _setup.TutorialsToCome;

    internal bool HasLocation(int world, int location) => _setup.HasLocation(world, location);

    internal int ContentVersion => _setup.ContentVersion;

    internal bool HasInvited(ulong inviter, ulong guest) => _setup.Links.HasInvited(inviter, guest);

    internal long LastInvitation(ulong inviter) => _setup.Links.LastInvitation(inviter);

    internal GameClock Clock => _setup.Clock;

    /// <summary>The clock was ahead before: whatever players did in the time to come, they did then.</summary>
    internal long RightSince => Clock.RightSince > 0 ? Math.Min(Clock.RightSince, Now) : Now;

    internal long Now => _setup.Clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Days since the year 1, as the client counts them.</summary>
    internal long Today => DayAt(Now);

    internal long DayAt(long time) => (time / 86400) + 719163;

    public IPlayer Open(ulong dbid) => OpenPlayer(dbid);

    public void SettingsChanged(string settingsJson)
    {
        var settings = SettingsDocument.Parse(settingsJson);
        _outcomes = settings.slots_balances_array.GroupBy(outcome => outcome.group).ToDictionary(group => group.Key, group => group.ToList());
        Bots = new Bots(settings, _setup.HasLocation);
        Settings = settings;
        _runningUntil = 0;
        SettingsJson = settingsJson;
        foreach (var player in _opened)
        {
            player.MatchSettings();
        }

        PublishStarted();
    }

    public IReadOnlyCollection<PlayerState> TakeChanges()
    {
        if (_changed.Count == 0)
        {
            return [];
        }

        List<PlayerState> changes = [];
        foreach (var player in _changed)
        {
            var change = new PlayerState(player.DbId, player.Save()) { Payments = player.Store.TakePayments(), IsForsaken = player.IsForsaken };

            // Most requests ask only. Writing the same again would make everybody wait for who asks much.
            if (change.State != player.Saved || change.Payments.Count > 0 || change.IsForsaken)
            {
                changes.Add(change);
                player.Saved = change.State;
                _payments.UnionWith(change.Payments.Select(PlayerStore.Mark));
            }
        }

        _changed.Clear();
        if (_players.Count > _mostPlayers)
        {
            ForgetAbsent();
        }

        return changes;
    }

    public bool HasChanges => _changed.Count > 0;

    public void Undo()
    {
        foreach (var player in _changed)
        {
            if ((player.Saved ?? _setup.Store.Load(player.DbId)) is { } state)
            {
                player.Restore(PlayerStates.Read(state));
            }
            else
            {
                // Made just now. He is made anew when he comes again.
                _players.Remove(player.DbId);
                _opened.Remove(player);
            }
        }

        _changed.Clear();
    }

    /// <summary>The table of outcomes of a balance; an unknown one is the ordinary table.</summary>
    internal List<SlotsBalance> Outcomes(int group) => _outcomes.GetValueOrDefault(group) ?? _outcomes[0];

    /// <summary>The events that run now, the first to end first. Another list once one has begun or ended.</summary>
    internal List<GameEvent> RunningEvents
    {
        get
        {
            var now = Now;
            if (now < _runningFrom || now >= _runningUntil)
            {
                _running = [.. Settings.events.Where(entry => entry.start_time <= now && now < entry.end_time).OrderBy(entry => entry.end_time)];
                var changes = Settings.events.SelectMany(entry => new[] { entry.start_time, entry.end_time }).ToList();
                _runningFrom = changes.Where(time => time <= now).DefaultIfEmpty(long.MinValue).Max();
                _runningUntil = changes.Where(time => time > now).DefaultIfEmpty(long.MaxValue).Min();
            }

            return _running;
        }
    }

    /// <summary>Of the events of a kind that run now, the one that ends first: the client picks the same.</summary>
    internal GameEvent? ActiveEvent(GameEventType type) => RunningEvents.Find(entry => entry.type == type);

    internal bool IsUsed(string payment) => _payments.Contains(PlayerStore.Mark(payment)) || _setup.Store.IsUsed(payment);

    /// <summary>The one process that there is, as the debug panel asks of a cluster.</summary>
    internal Dictionary<string, object> ClusterLoad => new()
    {
        ["entitys"] = _players.Count,
        ["clients"] = _players.Values.Count(player => player.IsOnline),
        ["time"] = Now,
    };

    /// <summary>Lets a live event begin now, for as long as its plan gives it. Of its kind it is then the only one.</summary>
    internal void StartEvent(string key)
    {
        if (Settings.events.Find(entry => entry.event_key == key) is not { } planned)
        {
            Log($"There is no event {key}.");
            return;
        }

        // Players remember the events they have had by their numbers.
        var id = GameDesign.FirstFreeEvent + (int)(Now / 60 % 10_000);
        while (Settings.events.Exists(entry => entry.id == id))
        {
            id++;
        }

        _started.RemoveAll(entry => entry.type == planned.type);
        _started.Add(planned with { id = id, start_time = Now, end_time = Now + planned.end_time - planned.start_time });
        PublishStarted();
    }

    /// <summary>The plan of a new day does not know the events that were started by hand.</summary>
    private void PublishStarted()
    {
        var missing = _started.FindAll(entry => entry.end_time > Now && !Settings.events.Contains(entry));
        if (missing.Count == 0)
        {
            return;
        }

        var settings = SettingsDocument.Parse(SettingsJson);
        foreach (var started in missing)
        {
            foreach (var other in settings.events.Where(entry => entry.type == started.type && entry.start_time < started.end_time && entry.end_time > Now))
            {
                (other.start_time, other.end_time) = (Math.Min(other.start_time, Now), Now);
            }

            settings.events.Add(started);
        }

        _setup.PublishSettings(settings.ToJson());
    }

    /// <summary>Accounts are made at will, and must not fill the memory. Who is away and kept as he is comes back from the store.</summary>
    private void ForgetAbsent()
    {
        _opened.RemoveAll(player => !player.IsOnline && _setup.Store.Load(player.DbId) is { } kept && (player.Saved ?? kept) == kept
            && _players.Remove(player.DbId));
        _mostPlayers = Math.Max(FewPlayers, 2 * _players.Count);
    }

    internal void Log(string line) => _setup.Log(line);

    internal void MarkChanged(Player player) => _changed.Add(player);

    /// <summary>Another player of this machine, or null when there is none of this id.</summary>
    internal Player? Find(ulong dbid) =>
        _players.TryGetValue(dbid, out var player) ? player
        : dbid >= GameSetup.FirstPlayerId && _setup.Store.Load(dbid) is not null ? OpenOther(dbid)
        : null;

    internal Player? FindOnline(ulong dbid) => _players.GetValueOrDefault(dbid) is { IsOnline: true } player ? player : null;

    internal IEnumerable<ulong> FirstPlayers(int count) => _setup.Store.First(count).Union(_players.Keys).Take(count);

    /// <summary>One whose state cannot be read is away for the others: their purchases and boards go on.</summary>
    private Player? OpenOther(ulong dbid)
    {
        try
        {
            return OpenPlayer(dbid);
        }
        catch (JsonException error)
        {
            Log($"Player {dbid} cannot be read and is left out: {error.Message}");
            return null;
        }
    }

    private Player OpenPlayer(ulong dbid)
    {
        if (!_players.TryGetValue(dbid, out var player))
        {
            player = new Player(this, Load(dbid) ?? PlayerData.Create(this, dbid, Chance.Begin(dbid, _setup.Seed)));
            _players.Add(dbid, player);
            _opened.Add(player);
        }

        return player;
    }

    // A state that cannot be read must not be replaced by a new player, so the error goes up.
    private PlayerData? Load(ulong dbid) => _setup.Store.Load(dbid) is { } state ? PlayerStates.Read(state) : null;
}
