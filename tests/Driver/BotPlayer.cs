using System.Globalization;
using Velmora.Engine;
using Velmora.Game;

namespace Velmora.Tests;

/// <summary>
/// Plays without end and without a plan: uses every screen by the step that it offers to automated players, and touches whatever can
/// be touched where it offers none. Tells where the game stands still, and starts it anew.
/// </summary>
public sealed partial class BotPlayer
{
    /// <summary>Nothing has moved on for so long: from now on the player tries whatever there is to touch.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    /// <summary>Whatever he tries, the game stands still.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(5);

    private readonly GameDriver _game;
    private readonly Random _luck;
    private readonly bool _isRich;
    private readonly Action<string> _tell;
    private readonly HashSet<string> _errors = [];
    private int _steps;
    private int _told;
    private string _mark = "";
    private TimeSpan _markAt;

    /// <param name="game">With the debug panel's requests.</param>
    /// <param name="seed">Another one, another player.</param>
    /// <param name="isRich">Spins and coins never end; who has none stays away until there are some.</param>
    /// <param name="tell">Hears of each standstill and each new exception.</param>
    public BotPlayer(GameDriver game, int seed, bool isRich, Action<string> tell)
    {
        (_game, _luck, _isRich, _tell) = (game, new Random(seed), isRich, tell);
        game.Stepped += () => _steps++;
    }

    /// <summary>How often the game had to be started anew.</summary>
    public int Standstills { get; private set; }

    /// <summary>Without the time that the player was away.</summary>
    public TimeSpan Played => TimeSpan.FromSeconds(_steps / 60.0);

    /// <summary>How long nothing has moved on.</summary>
    private TimeSpan Still => Played - _markAt;

    private static Account Account => GameManager.account!;

    private GameManager Session => _game.Core.Tasks.OfType<GameManager>().Single();

    private WindowsManager Pages => Session.windowsManager!;

    private bool IsInGame => _game.Core.IsLogedInToGameServer() && !_game.Core.IsReconnectToBaseServer()
        && _game.Core.CharacterAnimationTask is null && GameManager.account is not null && Session.windowsManager is not null;

    /// <summary>The cheapest step of a building that the player can pay.</summary>
    public static int? FindStep() => Account.buildings
        .Where(building => building.broken_flag || building.level < Account.GetCurrentBuildingsLevelCount())
        .Where(building => building.NextPrice is { } price && (ulong)price <= Account.coins)
        .OrderBy(building => building.NextPrice).Select(building => (int?)building.id).FirstOrDefault();

    public BotPlayer Play(TimeSpan time)
    {
        for (var end = Played + time; Played < end;)
        {
            Act();
            TellExceptions();
            Watch();
        }

        return this;
    }

    /// <summary>Spins, steps of buildings and of tutorials are what counts; popups that open and close are none.</summary>
    private void Watch()
    {
        var mark = IsInGame
            ? $"{Account.analytics_spin_counter} {Account.level} {Account.buildings.Sum(building => building.level + (building.broken_flag ? 0 : 1))} {FUEManager.Instance.Describe()}"
            : _mark;
        if (mark != _mark)
        {
            _mark = mark;
            MarkNow();
        }
        else if (Still > Limit)
        {
            Standstills++;
            _game.LetAnswer();
            Tell($"STANDS STILL for {Still.TotalMinutes:0.0} min: {Describe()}");
            _game.RestartGame();
            MarkNow();
        }
    }

    private void MarkNow() => _markAt = Played;

    private string Describe()
    {
        var popups = _game.Stage.Root.GetAllInChildren<Popup>(includeInactive: false).Where(popup => popup.IsOpen).Select(popup => popup.Object.Name);
        var touchable = _game.FindTouchable().Select(touched => touched.Name).Take(20);
        return $"{(IsInGame ? Session.turns.Describe() : $"not in the game: {_game.Core.CurrentPhase} {_game.Core.GetDebugStringFromTask()}")}"
            + $"\n    open: {string.Join(", ", popups)}; tutorial: {FUEManager.Instance.Describe()}; {GameManager.account?.spins} spins; touchable: {string.Join(", ", touchable)}"
            + $"\n    last steps: {string.Join(", ", _trail)}";
    }

    /// <summary>The game goes on after one, and yet something was not done.</summary>
    private void TellExceptions()
    {
        var errors = _game.Errors;
        foreach (var error in errors.Skip(_told).Where(error => error.Contains("xception", StringComparison.Ordinal) && _errors.Add(error)))
        {
            Tell($"{error}\n    after {string.Join(", ", _trail)}");
        }

        _told = errors.Count;
    }

    private void Tell(string what) => _tell(string.Create(CultureInfo.InvariantCulture, $"{Played.TotalHours:0.00} h, place {GameManager.account?.level + 1}: {what}"));
}
