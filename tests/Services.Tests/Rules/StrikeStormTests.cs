/*
 * Sends 3,000 random requests for spins, attacks, raids and new targets, and after each one
 * compares three accounts of a player's coins: the sum of the setCoins notices, the client's
 * property and the saved state. Request draws what is asked, and the arrays above it supply valid
 * and senseless arguments alike. Time passes and the program is killed in between.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>Three players strike each other at once, with clients that ask for anything at any time.</summary>
public class StrikeStormTests
{
    /// <summary>
    /// Has to stand before Targets, which copies it while the static fields are set up in the order
    /// of the text.
    /// </summary>
    private static readonly ulong[] Players = [GameSetup.FirstPlayerId, GameSetup.FirstPlayerId + 1, GameSetup.FirstPlayerId + 2];
    private static readonly ulong[] Targets = [0, 8, 10, 11, ulong.MaxValue, .. Players];
    private static readonly int[] Numbers = [0, 1, 2, 3, 4, 5, -1, int.MaxValue, int.MinValue];

    /// <summary>
    /// The fixed seed repeats the same course of requests, so that a failure can be found again.
    /// </summary>
    private readonly Random _chance = new(3);

    [Fact]
    public void Every_coin_is_told_of_and_kept_however_wild_the_requests()
    {
        var game = new TestGame(settings => settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind is not (ESlot.attack or ESlot.loot)));
        foreach (var id in Players)
        {
            // The first login creates the state to rewrite; the clients log in again below to play
            // from the rewritten one.
            game.Login(id);
            game.Rewrite(data => (data["Village"]!["Buildings"], data["Coins"], data["Spins"], data["Level"]) = (0x22222, 9_000_000, 100_000, 8), id);
        }

        var clients = Players.Select(id => game.Login(id)).ToArray();
        clients[0].Befriend(clients[1]).Befriend(clients[2]);
        clients[1].Befriend(clients[2]);
        var coins = clients.Select(client => client["coins"]).ToArray();
        for (var i = 0; i < 3000; i++)
        {
            // Comes before time passes, so that coins told of during that time are still counted
            // in this round.
            Array.ForEach(clients, client => client.Forget());

            // Tournaments end and days begin between a spin and its strike.
            if (_chance.Next(100) == 0)
            {
                game.Pass(TimeSpan.FromMinutes(_chance.Next(600)));
            }

            if (_chance.Next(300) == 0)
            {
                game.Kill();
                clients = [.. Players.Select(id => game.Login(id))];
                // After a kill the sums start again from the balances that the new login reports.
                coins = [.. clients.Select(client => client["coins"])];
                Array.ForEach(clients, client => client.Forget());
            }

            var asking = _chance.Next(clients.Length);
            var (method, args) = Request(game, Players[asking]);
            clients[asking].AskOnly(method, args);
            // Saved by hand because AskOnly does not do it, and the saved state is compared below.
            game.Save();
            // Goes through the three players and not just the asking one, since a strike also
            // changes its victim.
            for (var player = 0; player < clients.Length; player++)
            {
                foreach (var (_, change) in clients[player].Calls.Where(call => call.Method == "setCoins"))
                {
                    Assert.Equal(coins[player], Convert.ToInt64(change[0]));
                    coins[player] += Convert.ToInt64(change[1]);
                }

                var state = game.State(Players[player]);
                Assert.Equal((coins[player], coins[player]), (clients[player]["coins"], (long)state["Coins"]!));
                Assert.Equal((long)state["Village"]!["Buildings"]!, clients[player]["buildings"]);
            }
        }
    }

    /// <summary>
    /// Two in five requests are spins, which open the strikes for the others. An attack aims at the
    /// open strike's target if there is one, as random targets would seldom hit it.
    /// </summary>
    private (string Method, object[] Args) Request(TestGame game, ulong player) => _chance.Next(5) switch
    {
        0 or 1 => ("reqSpinButton", [Any(Numbers), Any(Targets), Any(Targets), 0, -1, 0]),
        2 => ("reqAttackEnemyFromDBID", [(ulong?)game.State(player)["Strikes"]!["Open"]?["Target"] ?? Any(Targets), Any(Numbers), 29]),
        3 => ("reqRaidTimeLordFromDBID", [Any(Targets), _chance.Next(7), ulong.MaxValue]),
        _ => ("reqChangeAttackEnemyFromDBID", [Any(Targets)]),
    };

    private T Any<T>(T[] items) => items[_chance.Next(items.Length)];
}
