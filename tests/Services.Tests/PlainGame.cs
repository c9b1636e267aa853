/*
 * Offers the smallest game the services can run, with a launch count as the whole state of a
 * player. Open reads the count from the store; a login or an increment puts it into a dictionary
 * that all players of the game share, and TakeChanges hands that over and empties it. The count is
 * stored as decimal digits, which are also valid JSON, and PlainStates relies on that when it
 * carries a state to a later form.
 */
using System.Text.Json;

namespace Velmora.Services.Tests;

/// <summary>A game without rules: players come in, keep a launch counter and the time, and that is all.</summary>
public sealed class PlainGame(GameSetup setup) : IGame
{
    /// <summary>
    /// Keyed by dbid, so several changes of one player between two calls of TakeChanges leave only
    /// the last.
    /// </summary>
    private readonly Dictionary<ulong, PlayerState> _changes = [];

    public IPlayer Open(ulong dbid) => new Player(dbid, setup, _changes);

    public IReadOnlyCollection<PlayerState> TakeChanges()
    {
        // Copied first, because Values is a live view that Clear would empty as well.
        var changes = _changes.Values.ToList();
        _changes.Clear();
        return changes;
    }

    /// <summary>Nothing here fails half-way.</summary>
    public void Undo()
    {
    }

    private sealed class Player(ulong dbid, GameSetup setup, Dictionary<ulong, PlayerState> changes) : IPlayer
    {
        private IClientLink? _link;
        private bool _isUpgrade;
        /// <summary>
        /// A player the store doesn't know starts at 0; text that isn't a number throws.
        /// </summary>
        private ulong _launches = ulong.Parse(setup.Store.Load(dbid) ?? "0");

        public void Login(IClientLink link, bool isUpgrade)
        {
            (_link, _isUpgrade) = (link, isUpgrade);
            Return();
            // Recorded even if nothing has changed, so a new player is stored from the first login
            // on.
            changes[dbid] = new(dbid, _launches.ToString());
        }

        /// <summary>
        /// Sends the full set of properties and needs the link that Login has set.
        /// </summary>
        public void Return()
        {
            _link!.SetProperty("dbid", dbid);
            _link.SetProperty("name", $"Player {dbid}");
            _link.SetProperty("launch_counter", _launches);
            PushTime();
        }

        public void Handle(string method, object[] args)
        {
            // Names not listed here are ignored without an answer.
            switch (method)
            {
                case "reqOnClientEnabled":
                    _link!.Call("onReqOnClientEnabled", _isUpgrade);
                    break;
                case "ping":
                    _link!.Call("onPing");
                    break;
                case "reqServerTime":
                    PushTime();
                    break;
                case "reqIncrementLaunchCounter":
                    _launches++;
                    changes[dbid] = new(dbid, _launches.ToString());
                    _link!.SetProperty("launch_counter", _launches);
                    break;
            }
        }

        public void Invite()
        {
        }

        public void KeepTime()
        {
        }

        public void Logout() => _link = null;

        private void PushTime() => _link!.SetProperty("server_time", setup.Clock.GetUtcNow().ToUnixTimeSeconds());
    }
}

/// <summary>Any JSON but null will do. Each form after the first counts ten more launches.</summary>
public sealed class PlainStates(int form = 1) : IPlayerStates
{
    public int Form => form;

    /// <summary>
    /// A state of the current form comes back as it is. An older one must be a whole number: "5" of
    /// form 1 becomes "25" at form 3, 5 + 10 * 2.
    /// </summary>
    public string Carry(string state, int form)
    {
        using var read = JsonDocument.Parse(state);
        return read.RootElement.ValueKind == JsonValueKind.Null ? throw new JsonException("There is nothing.")
            : form == Form ? state
            : $"{read.RootElement.GetInt32() + (10 * (Form - form))}";
    }
}
