using System.Text.Json;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What all features of one player share: who he is, his client, his balances, his chance and the clock.</summary>
internal sealed partial class Player : IPlayer
{
    /// <summary>Seconds from the login until a client surely says that it can show things.</summary>
    public const int LongestStart = 60;

    /// <summary>Seconds it takes the client then to open its first page.</summary>
    private const int ScreenStart = 5;

    private readonly Feature[] _features;
    private PlayerData _data;
    private IClientLink? _link;
    private bool _isUpgrade;

    public Player(GameRules game, PlayerData data)
    {
        Game = game;
        _data = data;

        // In this order time goes on for them.
        _features =
        [
            Village = new(this),
            Friends = new(this),
            Companions = new(this),
            Daily = new(this),
            Tournament = new(this),
            FuelBar = new(this),
            Events = new(this),
            Offers = new(this),
            Links = new(this),
            Statues = new(this),
            Quests = new(this),
            Gifts = new(this),
            Strikes = new(this),
            Adverts = new(this),
            Analytics = new(this),
            Helpers = new(this),
            Inbox = new(this),
            IslandBonus = new(this),
            Leaders = new(this),
            Machine = new(this),
            Map = new(this),
            Profile = new(this),
            Rewards = new(this),
            Store = new(this),
            Tutorial = new(this),
            Visits = new(this),
        ];
        MatchSettings();
    }

    public static AccountPart Part { get; } = new AccountPart<Player>(player => player)
    {
        Properties =
        {
            ["server_time"] = player => player.Game.Now,
            ["dbid"] = player => player.DbId,
            ["sc_max_accounts_dbid"] = _ => 0,
            ["ab_group"] = player => player.Group,
            ["level"] = player => player.Level,
            ["coins"] = player => player.Coins,
            ["spins"] = player => player.Spins,
            ["spins_add_time"] = player => player._data.SpinsAddTime,
            ["stars"] = player => player.Stars,
            ["lb_stars"] = player => player.Stars,
            ["lb_place"] = _ => 0,
        },
        Requests =
        {
            { "reqOnClientEnabled", player => player.StartSession() },
            { "ping", player => player.Call("onPing") },
            { "reqServerTime", player => player.Push("server_time") },
            { "reqSettings", player => player.Call("onReqSettings", player.Game.SettingsJson) },
            { "reqGoodBye" },

            // Must get no answer: the time would bring it again, for ever.
            { "reqSetServerDifTime", typeof(long) },
        },
        DebugRequests =
        {
            { "cheatsSetSpins", (Player player, int count) => player.SetBalances((uint)Math.Max(0, count), player.Coins) },
            { "cheatsSetCoins", (Player player, ulong count) => player.SetBalances(player.Spins, Math.Min(count, long.MaxValue)) },
            { "cheatsResetProgress", player => player.Reset() },
            { "cheatSuicide", player => player.IsForsaken = true },
            { "reqClusterInfo", player => player.Call("onReqClusterInfo", new List<object> { player.Game.ClusterLoad }) },
        },
    };

    public Adverts Adverts { get; }

    public Analytics Analytics { get; }

    public Companions Companions { get; }

    public Daily Daily { get; }

    public Events Events { get; }

    public Friends Friends { get; }

    public FuelBar FuelBar { get; }

    public Gifts Gifts { get; }

    public Helpers Helpers { get; }

    public Inbox Inbox { get; }

    public IslandBonus IslandBonus { get; }

    public Leaders Leaders { get; }

    public Links Links { get; }

    public Machine Machine { get; }

    public Map Map { get; }

    public Offers Offers { get; }

    public Profile Profile { get; }

    public Quests Quests { get; }

    public Rewards Rewards { get; }

    public Statues Statues { get; }

    public Store Store { get; }

    public Strikes Strikes { get; }

    public Tournament Tournament { get; }

    public Tutorial Tutorial { get; }

    public Village Village { get; }

    public Visits Visits { get; }

    public GameRules Game { get; }

    /// <summary>For the features, each of which takes its own part.</summary>
    public PlayerData Data => _data;

    public ulong DbId => _data.DbId;

    /// <summary>Of the experiments.</summary>
    public int Group => (int)(DbId % 2);

    public long LastSeen => _data.LastSeen;

    /// <summary>Whoever played him gets a new player at the next login.</summary>
    public bool IsForsaken { get; private set; }

    public bool IsOnline => _link is not null;

    public int Level => _data.Level;

    public Level LevelRow => Game.Settings.levels[Math.Min(_data.Level, Game.Settings.levels.Count - 1)];

    /// <summary>The level as players count it, and as the settings' limits mean it.</summary>
    public int ShownLevel => _data.Level + 1;

    /// <summary>Not just an account: somebody who has finished an island.</summary>
    public bool HasPlayed => Level > 0;

    /// <summary>The state that the host took last; null until it has taken one since the start.</summary>
    public string? Saved { get; set; }

    public string Save() => JsonSerializer.Serialize(_data);

    public void Login(IClientLink link, bool isUpgrade)
    {
        Changed();
        _link = null;
        SettleAbsence();
        _isUpgrade = isUpgrade;
        if (isUpgrade)
        {
            Gifts.ThankForUpgrade();
        }

        _link = link;
        PushProperties();
        _data.LastSeen = Game.Now;
    }

    public void Return()
    {
        PushProperties();
        PushLists();
    }

    public void Logout()
    {
        _link = null;
        _data.LastSeen = Game.Now;
        Changed();
    }

    public void Handle(string method, object[] args)
    {
        // Before anything happens: whatever fails is undone for all who are marked.
        Changed();
        if (method != "reqTournamentBoard")
        {
            // A game that nobody plays asks for that, too.
            _data.LastSeen = Game.Now;
        }

        KeepTime();
        var request = Game.Account.Find(method);
        if (request.IsDebug && !Game.AllowsCheats)
        {
            Game.Log($"Player {DbId}: request {method} is not allowed here; ignored.");
        }
        else
        {
            request.Answer(this, args);
        }

        Quests.PushChanged();
    }

    public void Invite()
    {
        Changed();
        Quests.Advance(QuestType.daily_quest_type_friend_invite);
        Quests.PushChanged();
    }

    /// <summary>What happens by itself: refills, new days, rewards and answers that were due.</summary>
    public void KeepTime()
    {
        try
        {
            WatchClock();
            Refill();
            Array.ForEach(_features, feature => feature.KeepTime());
        }
        catch
        {
            // Mostly nothing happens, and then nothing need be saved.
            Changed();
            throw;
        }
    }

    public void Restore(PlayerData data)
    {
        _data = data;
        Array.ForEach(_features, feature => feature.Restart());
        MatchSettings();
    }

    public void MatchSettings() => Array.ForEach(_features, feature => feature.MatchSettings());

    public void SetLevel(int level)
    {
        _data.Level = level;
        Push("level");
        Friends.ComeOfAge();
        Profile.ShowToFriends();
    }

    /// <summary>Any player by id, as this one sees him.</summary>
    public Neighbour? Look(ulong dbid) =>
        Bots.IsBot(dbid) ? Game.Bots.View(dbid, Level, Strikes.HitOn(dbid), Game.Now)
        : dbid == DbId ? ToNeighbour()
        : Game.Find(dbid)?.ToNeighbour();

    public Neighbour ToNeighbour() => new(
        DbId, Profile.Name, Profile.Icon, Level, Coins, Village.Buildings, Village.World, Village.Location, (uint)Stars);

    public int Roll(int limit)
    {
        _data.Chance += 0x9E3779B97F4A7C15;
        return Chance.Of(limit, _data.Chance);
    }

    /// <summary>The first item whose share of the total the dice hit; null when nothing has a weight.</summary>
    public T? Pick<T>(IReadOnlyList<T> items, Func<T, int> weight)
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

    public void Push(string property)
    {
        Changed();
        _link?.SetProperty(property, Game.Account.Value(this, property));
    }

    public void Call(string method, params object[] args)
    {
        Changed();
        _link?.Call(method, args);
    }

    public void Changed() => Game.MarkChanged(this);

    /// <summary>Catches up with the time away, and closes what a lost connection left open.</summary>
    private void SettleAbsence()
    {
        ForgetTheFuture();
        Strikes.Settle();
        DelayRewards(LongestStart);
        KeepTime();
        Map.ForgetUnpaidWorlds();
        Daily.MakeGoodForPicks();
        Gifts.WelcomeBack();
    }

    /// <summary>What screens read while they open comes before the word that they may.</summary>
    private void StartSession()
    {
        PushLists();
        DelayRewards(ScreenStart);
        Analytics.StartSession();
        Call("onReqOnClientEnabled", _isUpgrade);
        _isUpgrade = false;
    }

    /// <summary>Rewards that come by themselves wait until the client's screens can show them.</summary>
    private void DelayRewards(int seconds)
    {
        Village.DelayReward(seconds);
        FuelBar.DelayEnd(seconds);
    }

    private void PushProperties()
    {
        foreach (var property in AccountInterface.Properties)
        {
            Push(property.Name);
        }
    }

    private void PushLists() => Array.ForEach(_features, feature => feature.PushLists());

    /// <summary>Back to the first day. The client logs in again after it.</summary>
    private void Reset()
    {
        var fresh = PlayerData.Create(Game, DbId, _data.Chance);
        (fresh.Profile.Name, fresh.Profile.Icon) = (Profile.Name, Profile.Icon);
        Restore(fresh);
        PushProperties();
    }
}
