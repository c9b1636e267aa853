namespace Velmora.Services;

/// <summary>
/// The game's online side in this process: pre-login, login app, base app, content and identity, all on
/// the loopback address. Dispose it to stop; start another with the same folder and ports to go on.
/// </summary>
public sealed class ServiceHost : IAsyncDisposable
{
    private static readonly TimeSpan DayCheck = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan CopyInterval = TimeSpan.FromMinutes(15);

    private readonly ServiceHostOptions _options;
    private readonly List<IAsyncDisposable> _running = [];
    private readonly DocumentStore _documents;
    private readonly SafeDatabase _file;
    private readonly Database _database;
    private readonly GameClock _clock;
    private GameWorld _world = null!;
    private DateTime _settingsDay;
    private int _settingsVersion;

    private ServiceHost(ServiceHostOptions options)
    {
        _options = options;
        Status = options.Status;
        Directory.CreateDirectory(options.DataFolder);
        _file = new(Path.Combine(options.DataFolder, "players.db"), options.States, () => new Rehearsal(options), options.Clock, options.Log);
        _database = _file.Open();
        _documents = new(_database);
        _clock = new(options.Clock, PlayerStore.LoadClock(_database));
    }

    public ServiceAddresses Addresses { get; private set; } = null!;

    /// <summary>What was done about a damaged file of players when the services started.</summary>
    public Restoration Restoration => _file.Restoration;

    /// <summary>When the copy was made from which players were restored.</summary>
    public DateTimeOffset? CopyTime => _file.CopyTime;

    /// <summary>What the pre-login tells clients; may be switched at any time.</summary>
    public PreLoginStatus Status { get; set; }

    /// <summary>The game's rules are at work, for one player or another.</summary>
    public bool IsBusy => _world.IsBusy;

    public static async Task<ServiceHost> Start(ServiceHostOptions options)
    {
        var host = new ServiceHost(options);
        try
        {
            await host.StartAll().ConfigureAwait(false);
            return host;
        }
        catch
        {
            await host.DisposeAsync().ConfigureAwait(false);
            throw;
        }
    }

    /// <summary>
    /// Serves a new settings document from now on and tells the players. They load it in play, or start
    /// anew with it when a reload is needed.
    /// </summary>
    public async Task PublishSettings(string json, bool isReloadNeeded)
    {
        var version = _documents.Publish(DocumentStore.Settings, json);
        if (Interlocked.Exchange(ref _settingsVersion, version) != version)
        {
            await _world.AnnounceSettings(version, json, isReloadNeeded).ConfigureAwait(false);
        }
    }

    /// <summary>What has passed over the connection with the game at a port of its machine; null when there is none.</summary>
    public Traffic? TrafficWith(int port) =>
        _running.OfType<TcpService>().Select(service => service.TrafficWith(port)).FirstOrDefault(traffic => traffic is not null);

    public async ValueTask DisposeAsync()
    {
        for (var i = _running.Count - 1; i >= 0; i--)
        {
            await _running[i].DisposeAsync().ConfigureAwait(false);
        }

        if (_running.Count > 0)
        {
            _running.Clear();
            _file.Copy();
        }

        _database.Dispose();
    }

    private async Task StartAll()
    {
        var (clock, log) = (_clock, _options.Log);
        _settingsDay = clock.GetUtcNow().UtcDateTime.Date;
        var settings = _options.Settings(new(_settingsDay, TimeSpan.Zero));
        _settingsVersion = _documents.Publish(DocumentStore.Settings, settings);

        var players = new PlayerStore(_database, _options.States.Form, clock);
        var identities = new IdentityStore(_database, clock);
        var tickets = new Tickets(clock);
        var content = new ContentFiles(_options.ContentFolder, _documents);
        var links = new SharedLinks(_database, clock);
        var game = _options.Game(new(players, clock, _options.Seed, settings, _options.AllowsDebug, log)
        {
            HasLocation = content.HasLocation,
            ContentVersion = content.ListVersion,
            TutorialsToCome = _options.TutorialsToCome,
            Links = links,
            PublishSettings = json => _ = TryPublish(() => json),
        });

        var identity = new IdentityApi(identities, new(_database, clock), new(_database, clock), _options.SendMail);

        // Stopped in the reverse order: first the doors, then the game behind them.
        _world = Keep(new GameWorld(game, players, clock, log, _options.SaveFailed));
        var users = new UsersApi(new(_database, players, clock), links, _world, SecondPlayer);
        var reported = new ReportedLines(Path.Combine(_options.DataFolder, "reported.log"), clock);
        var web = Keep(await WebHost.Start(_options.WebPort, content, identity, users, reported, log).ConfigureAwait(false));
        var baseApp = Keep(new BaseApp(_world, tickets, clock, log));
        baseApp.Start(_options.BasePort);
        var finder = new PlayerFinder(players, identities, _options.AllowsDebug);
        var loginApp = Keep(new LoginApp(finder, tickets, () => baseApp.Port, clock, log));
        loginApp.Start(_options.LoginPort);
        var preLogin = Keep(new PreLoginHost(_options, () => Reply(content, loginApp), log));
        preLogin.Start(_options.PreLoginPort);
        Keep(clock.CreateTimer(_ => _ = FollowTheDay(), null, DayCheck, DayCheck));
        Keep(clock.CreateTimer(_ => _file.Copy(), null, CopyInterval, CopyInterval));

        Addresses = new(preLogin.Port, loginApp.Port, baseApp.Port, web.Port);
        log($"services: pre-login {preLogin.Port}, login {loginApp.Port}, base {baseApp.Port}, web {web.Port}");
    }

    private string SecondPlayer(string code) =>
        $"{_options.SecondPlayer} --prelogin {Addresses.PreLogin} --link \"{Addresses.IdentityUrl}smart-share?shl={code}\"";

    private T Keep<T>(T part)
        where T : IAsyncDisposable
    {
        _running.Add(part);
        return part;
    }

    private PreLoginReply Reply(ContentFiles content, LoginApp loginApp) => new(
        Status,
        _options.DebugMask,
        content.ListVersion,
        (ushort)Volatile.Read(ref _settingsVersion),
        (ushort)loginApp.Port);

    // The schedule of live events is part of the settings, so a new day brings a new document.
    private async Task FollowTheDay()
    {
        var day = _clock.GetUtcNow().UtcDateTime.Date;
        if (day == _settingsDay)
        {
            return;
        }

        _settingsDay = day;
        await TryPublish(() => _options.Settings(new(day, TimeSpan.Zero))).ConfigureAwait(false);
    }

    private async Task TryPublish(Func<string> settings)
    {
        try
        {
            await PublishSettings(settings(), isReloadNeeded: false).ConfigureAwait(false);
        }
        catch (Exception error)
        {
            _options.Log($"services: new settings could not be published, the old ones stay. {error}");
        }
    }
}
