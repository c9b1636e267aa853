using System.Text.Json.Nodes;
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>The rules with a clock and a memory of their own, and no network.</summary>
public sealed class TestGame
{
    private readonly Memory _memory = new();
    private readonly Action<SettingsDocument>? _change;
    private readonly int? _seed;
    private readonly bool _withTutorials;
    private string _settingsJson;
    private GameClock _lived = null!;
    private GameClock.Marks _marks;

    public TestGame(
        Action<SettingsDocument>? change = null,
        bool allowsCheats = true,
        int? seed = 7,
        bool withTutorials = false)
    {
        _change = change;
        Settings = CreateSettings();
        _settingsJson = Settings.ToJson();
        AllowsCheats = allowsCheats;
        _seed = seed;
        _withTutorials = withTutorials;
        Rules = Start();
    }

    public ManualClock Clock { get; } = new();

    public SettingsDocument Settings { get; private set; }

    public bool AllowsCheats { get; }

    public List<string> Log { get; } = [];

    public HashSet<TestClient> Online { get; } = [];

    public GameRules Rules { get; private set; }

    public Invitations Links { get; } = new();

    /// <summary>Of the next start.</summary>
    public int ContentVersion { get; set; } = 1;

    public Func<int, int, bool> HasLocation { get; set; } = (_, _) => true;

    public TestClient Login(ulong id = GameSetup.FirstPlayerId)
    {
        var client = new TestClient(this, id);
        client.Login();
        return client;
    }

    public void Pass(TimeSpan time)
    {
        Clock.Advance(time);
        foreach (var client in Online.ToArray())
        {
            client.KeepTime();
        }
    }

    /// <summary>What the host does when a day begins.</summary>
    public void RenewSettings()
    {
        Settings = CreateSettings();
        _settingsJson = Settings.ToJson();
        Rules.SettingsChanged(_settingsJson);
    }

    /// <summary>What the host does after each call.</summary>
    public void Save()
    {
        foreach (var change in Rules.TakeChanges())
        {
            _memory.States[change.DbId] = change.State;
            _memory.Payments.UnionWith(change.Payments);
        }

        _marks = _lived.Kept;
    }

    public void Restart()
    {
        Save();
        Rules = Start();
    }

    /// <summary>Starts anew from what was saved last: what the rules did since is lost, as when the program is killed.</summary>
    public void Kill() => Rules = Start();

    /// <summary>What was saved last of a player.</summary>
    public JsonNode State(ulong id = GameSetup.FirstPlayerId) => JsonNode.Parse(_memory.States[id])!;

    /// <summary>Changes what is kept of a player who is away, then starts anew.</summary>
    public void Rewrite(Action<JsonNode> change, ulong id = GameSetup.FirstPlayerId)
    {
        Save();
        var data = State(id);
        change(data);
        _memory.States[id] = data.ToJsonString();
        Rules = Start();
    }

    private SettingsDocument CreateSettings()
    {
        var settings = GameDesign.Create(Clock.GetUtcNow());
        _change?.Invoke(settings);
        return settings;
    }

    private GameRules Start()
    {
        Online.Clear();
        _lived = new(Clock, _marks);
        return new(new GameSetup(_memory, _lived, _seed, _settingsJson, AllowsCheats, Log.Add)
        {
            HasLocation = (world, location) => HasLocation(world, location),
            ContentVersion = ContentVersion,
            TutorialsToCome = _withTutorials ? uint.MaxValue : 0,
            Links = Links,
        });
    }

    /// <summary>Who has followed whose link, and when links were sent out.</summary>
    public sealed class Invitations : IInvitations
    {
        public HashSet<(ulong Inviter, ulong Guest)> Followed { get; } = [];

        public Dictionary<ulong, long> Sent { get; } = [];

        public bool HasInvited(ulong inviter, ulong guest) => Followed.Contains((inviter, guest));

        public long LastInvitation(ulong inviter) => Sent.GetValueOrDefault(inviter);
    }

    private sealed class Memory : IPlayerStore
    {
        public Dictionary<ulong, string> States { get; } = [];

        public HashSet<string> Payments { get; } = [];

        public string? Load(ulong dbid) => States.GetValueOrDefault(dbid);

        public IReadOnlyList<ulong> First(int count) => [.. States.Keys.Take(count)];

        public bool IsUsed(string payment) => Payments.Contains(payment);
    }
}
