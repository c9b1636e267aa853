/*
 * Plays one road from the last building of a world into the next world, and compares what the
 * player owns at the end. Play walks the road with at most one fault, and its result must equal
 * that of an undisturbed run, as text built by Wealth. Each run gets its own game from Start, so
 * no state passes between cases. A faulty step is sent twice, so each request on the road has to
 * bear repetition.
 */
using System.Text.Json.Nodes;
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>The last building of a world, its puzzle, its rewards and the way on, with the program dying at each step.</summary>
public class InterruptionTests
{
    private const uint AllButOneStep = 0x45555;

    /// <summary>
    /// Passed after each step and before the save, so that what falls due in this time is part of
    /// the saved state.
    /// </summary>
    private static readonly TimeSpan UntilRewards = TimeSpan.FromSeconds(70);

    /// <summary>
    /// The order matters, since the requests lead from the building to the new world. The first and
    /// last entries frame the way: one finishes the building, the other enables the client again
    /// after the change of world.
    /// </summary>
    private static readonly (string Method, object[] Args)[] Road =
    [
        ("reqBuildingUp", [4, AllButOneStep]),
        ("reqOnClientEnabled", []),
        ("reqExtraBuildingUp", []),
        ("reqPuzzleComplete", [0]),
        ("reqSetBitStorage", [4, 1]),
        ("reqWorldComplete", []),
        ("reqChangeWorld", [1]),
        ("reqOnClientEnabled", []),
    ];

    private enum Fault
    {
        /// <summary>
        /// Goes with step -1 only: Play has no branch of its own for it.
        /// </summary>
        None,

        /// <summary>Killed before anything was written; the player does it again.</summary>
        BeforeSaving,

        /// <summary>Killed before the answer was read; the player does it again.</summary>
        AfterSaving,

        /// <summary>The line was cut and the answer lost; the client is back and asks again.</summary>
        LineCut,
    }

    [Fact]
    public void Lose_nothing_and_pay_nothing_twice()
    {
        var expected = Play(-1, Fault.None);
        // Without this a road that stopped early in every run would still compare equal.
        Assert.Contains("\"World\":1,", expected);
        for (var step = 0; step < Road.Length; step++)
        {
            foreach (var fault in new[] { Fault.BeforeSaving, Fault.AfterSaving, Fault.LineCut })
            {
                // The message is built even when the check holds, so each case plays twice: 8
                // steps times 3 faults times 2, plus the expected run, makes 49 runs.
                Assert.True(expected == Play(step, fault), $"{Road[step].Method}, {fault}: {Play(step, fault)} instead of {expected}");
            }
        }
    }

    [Fact]
    public void The_reward_of_a_world_whose_popup_was_lost_comes_with_the_next_world()
    {
        var (game, client) = Start();
        var spins = client["spins"];
        client.Ask("reqBuildingUp", 4, AllButOneStep).Ask("reqChangeWorld", 1);
        Assert.Equal(1, client["current_world_id"]);
        // The player starts at level 12, and levels counts from 0, so index 12 is the reward for
        // reaching level 13. Both rewards must be in, though reqWorldComplete was never asked;
        // asked afterwards, it must draw nothing more.
        Assert.InRange(client["spins"] - spins, game.Settings.worlds[0].world_ureward.spins + game.Settings.levels[12].ureward.spins, 400);
        Assert.DoesNotContain("drawReward", client.Ask("reqWorldComplete").Pushed);
    }

    private static string Play(int faultyStep, Fault fault)
    {
        var (game, client) = Start();
        for (var step = 0; step < Road.Length; step++)
        {
            var (method, args) = Road[step];
            if (step == faultyStep)
            {
                if (fault == Fault.BeforeSaving)
                {
                    client.AskOnly(method, args);
                    game.Kill();
                }
                else if (fault == Fault.AfterSaving)
                {
                    client.Ask(method, args);
                    game.Kill();
                }
                else
                {
                    client.Ask(method, args).Return();
                }

                // A killed game needs a new login, while after a cut line Return has already
                // brought the client back.
                if (fault != Fault.LineCut)
                {
                    client.Login();
                }
            }

            // At the faulty step this is the repetition, at the others the first and only request.
            // The save that follows limits what the next kill can lose to its own step.
            client.Ask(method, args);
            game.Pass(UntilRewards);
            game.Save();
        }

        return Wealth(game.State());
    }

    /// <summary>
    /// Names are taken in a fixed order, so equal wealth gives equal text. The clones are needed
    /// because a JsonNode can have only one parent.
    /// </summary>
    private static string Wealth(JsonNode state) => new JsonObject(
        new[] { "Coins", "Spins", "Stars", "Helpers", "Statues", "Map", "Village", "Level" }
            .Select(name => KeyValuePair.Create(name, state[name]?.DeepClone()))).ToJsonString();

    private static (TestGame Game, TestClient Client) Start()
    {
        // Only what this road brings may change the balances.
        var game = new TestGame(settings => settings.spins_add_time = 1_000_000);
        // The first login gives Rewrite a player to change; the client returned comes from the
        // second and sees the changed state.
        game.Login();
        game.Rewrite(data =>
        {
            (data["Level"], data["Village"]!["Location"], data["Village"]!["Buildings"], data["Coins"]) = (12, 12, AllButOneStep, 500_000_000);
            // Gives 4095, the twelve lowest bits set.
            data["Map"]!["Worlds"]![0]!["Puzzles"] = (1 << 12) - 1;
        });
        return (game, game.Login().Ask("reqOnClientEnabled"));
    }
}
