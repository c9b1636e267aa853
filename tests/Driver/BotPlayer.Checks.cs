/*
 * Compares the numbers on the screen with the account while the game is at rest. Check asks
 * IsReady, lets LongestShow seconds run so that counters can finish, and asks again, since
 * something may have started meanwhile. All mismatches of one check are gathered, told together
 * and counted as a single fault.
 */
using System.Globalization;
using Velmora.Game;

namespace Velmora.Tests;

/// <summary>What must hold whenever the machine stands ready and nothing moves.</summary>
public sealed partial class BotPlayer
{
    private const double LongestShow = 10;

    private static readonly string[] Buttons = ["SpinButton", "SHOP", "COLLECTIONS", "ISLAND", "FRIENDS", "MenuButton"];

    /// <summary>How often the screen was wrong.</summary>
    public int Faults { get; private set; }

    /// <summary>Between two spins of its own the machine is ready, too, while its counters still roll.</summary>
    private bool IsReady => IsInGame && !FUEManager.Instance.IsPlaying() && !Session.isAutoSpin && Session.turns is { IsQuiet: true } turns && turns.MaySpin();

    private void Check()
    {
        if (!IsReady)
        {
            return;
        }

        _game.Seconds(LongestShow);
        if (!IsReady)
        {
            return;
        }

        var most = GameManager.gameSettings!.spins_max_amount;
        // The spins are capped for display: with a maximum of 50, an account of 70 must read 50/50
        // and one of 30 must read 30/50.
        List<string> faults =
        [
            .. Compare("coins", Account.coins.ToString("n0", CultureInfo.CurrentCulture), "HUD/Coins"),
            .. Compare("crowns", $"{Account.stars}", "Stars/Amount"),
            .. Compare("spins", $"{Math.Min(Account.spins, most)}/{most}", "Counter/Count"),
            .. Buttons.Where(button => _game.Find(button) is not { } found || !_game.IsFree(found)).Select(button => $"{button} can't be touched"),
        ];
        if (faults.Count > 0)
        {
            Faults++;
            Tell($"WRONG: {string.Join("; ", faults)}\n    still to be shown: {string.Join(", ", Account.incomingValues)}\n    {Describe()}");
        }
    }

    /// <summary>
    /// Gives one complaint at most, and nothing when the text matches. Find comes first, so Read is
    /// asked only for what is there.
    /// </summary>
    private IEnumerable<string> Compare(string what, string expected, string shown) =>
        _game.Find(shown) is null ? [$"no {what} on the screen"] : _game.Read(shown) is var text && text != expected ? [$"{text} {what}, not {expected}"] : [];
}
