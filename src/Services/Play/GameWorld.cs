using System.Security.Cryptography;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// Runs the rules, one call at a time, and keeps who is playing. An answer leaves only after the
/// change behind it is saved, and a call that fails half-way has not happened.
/// </summary>
internal sealed class GameWorld : IAsyncDisposable
{
    private const int MostWaitingBytes = 1 << 20;

    private static readonly TimeSpan TickInterval = TimeSpan.FromMilliseconds(250);
    private static readonly TimeSpan KeptAfterLoss = TimeSpan.FromMinutes(5);
    private static readonly TimeSpan LastWords = TimeSpan.FromSeconds(1);

    private readonly SemaphoreSlim _gate = new(1, 1);
    private readonly Dictionary<ulong, Session> _sessions = [];
    private readonly Dictionary<ulong, PlayerState> _unsaved = [];

    /// <summary>Those with something new for their clients. A request mostly concerns one player, and all others may be thousands.</summary>
    private readonly HashSet<Session> _told = [];

    /// <summary>Played by a registered account for the first time. It is noted together with what that brings them.</summary>
    private readonly HashSet<ulong> _registered = [];
    private readonly IGame _game;
    private readonly PlayerStore _store;
    private readonly TimeProvider _clock;
    private readonly Action<string> _log;
    private readonly Action _saveFailed;
    private readonly ITimer _ticker;
    private int _lastEntityId;
    private int _ticks;
    private int _underway;
    private bool _isStopped;

    public GameWorld(IGame game, PlayerStore store, TimeProvider clock, Action<string> log, Action saveFailed)
    {
        _game = game;
        _store = store;
        _clock = clock;
        _log = line => log($"game: {line}");
        _saveFailed = saveFailed;
        _ticker = clock.CreateTimer(_ => _ = Tick(), null, TickInterval, TickInterval);
    }

    /// <summary>A call runs, or waits for its turn.</summary>
    public bool IsBusy => Volatile.Read(ref _underway) > 0;

    /// <summary>The player comes in by a login; whoever plays it elsewhere has to leave.</summary>
    public Task Enter(Connection connection, string ticket, ulong dbid, bool isRegistered) => Alone(() =>
    {
        if (_sessions.TryGetValue(dbid, out var other))
        {
            End(other, FailureCode.AccountLoginAnother);
        }

        var isFirst = isRegistered && !_registered.Contains(dbid) && !_store.IsRegistered(dbid);
        var isUpgrade = isFirst && _store.Load(dbid) is not null;
        var player = _game.Open(dbid);
        var session = new Session(dbid, ticket, ++_lastEntityId, player, one => _told.Add(one)) { Uuid = NewUuid(), Connection = connection };
        if (!Try(session, "the login", () => player.Login(session.Link, isUpgrade)))
        {
            connection.Dispose();
            return;
        }

        if (isFirst)
        {
            _registered.Add(dbid);
        }

        session.Link.MakeEntity(session.Uuid);
        _sessions[dbid] = session;
        connection.Owner = session;
    });

    /// <summary>A client that lost its connection comes back to its session; false when there is none.</summary>
    public async Task<bool> Return(Connection connection, string ticket, ulong uuid, int entityId)
    {
        var isBack = false;
        await Alone(() =>
        {
            var session = _sessions.Values.FirstOrDefault(one => one.EntityId == entityId);
            if (session is null || session.Ticket != ticket || session.Uuid != uuid)
            {
                return;
            }

            session.Connection?.Dispose();
            session.Connection = connection;
            session.Uuid = NewUuid();
            _told.Add(session);
            connection.Owner = session;
            connection.Send(Replies.Returned(session.Uuid));
            isBack = Try(session, "the return", session.Player.Return);
            if (!isBack)
            {
                End(session, null);
            }
        }).ConfigureAwait(false);
        return isBack;
    }

    public Task Handle(Connection connection, Session session, WireMethod method, object[] arguments) => Alone(() =>
    {
        if (session.Connection != connection)
        {
            return; // Kicked, or back on another connection, while this was on its way.
        }

        if (!Try(session, method.Name, () => session.Player.Handle(method.Name, arguments)) || method.Name == "reqGoodBye")
        {
            End(session, null);
        }
    });

    public Task Lost(Connection connection, Session session) => Alone(() =>
    {
        if (session.Connection == connection)
        {
            session.Connection = null;
            session.LostAt = _clock.GetUtcNow();
        }
    });

    /// <summary>The ticket by which the player came in; null for who is not in the game.</summary>
    public async Task<string?> TicketOf(ulong dbid)
    {
        string? ticket = null;
        await Alone(() => ticket = _sessions.GetValueOrDefault(dbid)?.Ticket).ConfigureAwait(false);
        return ticket;
    }

    /// <summary>The player has made a link that invites others.</summary>
    public Task Invites(ulong dbid) => Alone(() =>
    {
        if (_sessions.TryGetValue(dbid, out var session) && !Try(session, "an invitation", session.Player.Invite))
        {
            End(session, null);
        }
    });

    /// <summary>Tells every client of a new settings document, and the rules first.</summary>
    public Task AnnounceSettings(ushort version, string json, bool isNeedReload) => Alone(() =>
    {
        _game.SettingsChanged(json);
        foreach (var session in _sessions.Values)
        {
            session.Link.Call("setGeneralSettingsIndex", version, isNeedReload);
        }
    });

    public async ValueTask DisposeAsync()
    {
        await _ticker.DisposeAsync().ConfigureAwait(false);
        await Alone(() =>
        {
            foreach (var session in _sessions.Values.ToList())
            {
                End(session, null);
            }
        }).ConfigureAwait(false);
        await _gate.WaitAsync().ConfigureAwait(false);
        _isStopped = true;
        _gate.Release();
    }

    private static ulong NewUuid() => BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(8)) | 1;

    private async Task Alone(Action work)
    {
        Interlocked.Increment(ref _underway);
        await _gate.WaitAsync().ConfigureAwait(false);
        try
        {
            if (!_isStopped)
            {
                work();
                Flush();
            }
        }
        finally
        {
            _gate.Release();
            Interlocked.Decrement(ref _underway);
        }
    }

    /// <summary>Ticks that find the last one still at work are made up for by one more when it is done: it may have looked at the time before.</summary>
    private async Task Tick()
    {
        if (Interlocked.Increment(ref _ticks) > 1)
        {
            return;
        }

        int made;
        do
        {
            made = Volatile.Read(ref _ticks);
            try
            {
                await Alone(KeepTime).ConfigureAwait(false);
            }
            catch (Exception error)
            {
                _log($"a tick failed; the next one follows. {error}");
            }
        }
        while (Interlocked.Add(ref _ticks, -made) > 0);
    }

    private void KeepTime()
    {
        var now = _clock.GetUtcNow();
        foreach (var session in _sessions.Values.Where(one => IsForgotten(one, now)).ToList())
        {
            End(session, null);
        }

        // A reward that falls due while nobody is there waits for the player: told to a line that has broken, it would never be seen.
        foreach (var session in _sessions.Values.Where(one => one.Connection is not null).ToList())
        {
            if (!Try(session, "the passing of time", session.Player.KeepTime))
            {
                End(session, null);
            }

            if (_game.HasChanges)
            {
                Flush();
            }
        }
    }

    /// <summary>Much waits for a client who is here only while nothing can be saved.</summary>
    private static bool IsForgotten(Session session, DateTimeOffset now) =>
        session.Link.PendingBytes > MostWaitingBytes || (session.Connection is null && now - session.LostAt > KeptAfterLoss);

    /// <summary>
    /// All of it or nothing. Whoever asked for what failed has to log in anew: his screens may wait for an answer, or show
    /// already what has not come to pass.
    /// </summary>
    private bool Try(Session session, string what, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception error)
        {
            _log($"player {session.DbId}: {what} failed, and nothing of it is kept. {error}");
            Undo();
            return false;
        }
    }

    private void Undo()
    {
        _game.Undo();
        foreach (var session in _told)
        {
            session.Link.Undo();
        }
    }

    private void End(Session session, FailureCode? reason)
    {
        Try(session, "the logout", session.Player.Logout);
        _sessions.Remove(session.DbId);

        if (session.Connection is { } connection)
        {
            session.Connection = null;
            if (reason is { } code)
            {
                connection.Send(Replies.Kicked(code));
                connection.CloseAfter(LastWords);
            }
            else
            {
                connection.Dispose();
            }
        }
    }

    private void Flush()
    {
        if (!Save())
        {
            return; // What is pending stays so until the next call or tick could save.
        }

        foreach (var session in _told)
        {
            if (session.Connection is { } connection && session.Link.HasPending)
            {
                connection.Send(session.Link.TakePending());
            }
        }

        _told.Clear();
    }

    private bool Save()
    {
        try
        {
            foreach (var change in _game.TakeChanges())
            {
                _unsaved[change.DbId] = _unsaved.TryGetValue(change.DbId, out var waiting)
                    ? change with { Payments = [.. waiting.Payments, .. change.Payments] }
                    : change;
            }

            foreach (var session in _told)
            {
                session.Link.Keep();
            }

            if (_unsaved.Count > 0)
            {
                _store.Save(_unsaved.Values, _registered);
                _unsaved.Clear();
                _registered.Clear();
            }

            return true;
        }
        catch (Exception error)
        {
            _log($"changes could not be saved; answers wait until they are. {error.Message}");
            _saveFailed();
            return false;
        }
    }
}
