/*
 * Plays a session against started services with the real rules and settings, restarts them, and
 * checks that the same device finds its coins again. A relogin then has to send the client's whole
 * state once more. The first client is closed before the restart, so the second login depends on
 * what the services kept.
 */
namespace Velmora.Services.Tests;

public class PlayOverTheWireTests
{
    [Fact]
    public async Task A_session_is_played_through_the_real_doors_and_kept()
    {
        await using var services = await Fixture.Start(options => options with
        {
            Settings = day => GameDesign.Create(day).ToJson(),
            Game = setup => new GameRules(setup),
        });
        ulong coins;
        using (var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("first")))
        {
            await player.Request("reqOnClientEnabled");
            await player.ExpectCall("onReqOnClientEnabled");

            // A strike that is left open would be settled at the next login.
            var isStriking = false;
            // Runs at least 40 spins, then on until one brings no setAttackEnemy. A strike on the
            // 40th spin thus leads to a 41st, and the coins read below are final.
            for (var spin = 0; spin < 40 || isStriking; spin++)
            {
                isStriking = (await player.Ask("reqSpinButton", 1, 0ul, 0ul, 0ul, -1, 0)).Exists(call => call.Name == "setAttackEnemy");
            }

            coins = (ulong)player.Properties["coins"];
            Assert.True(coins > 10_000);
        }

        // Rules and settings are given again, the same as at the start, so a difference in coins
        // can only come from what was kept.
        await services.Restart(options => options with
        {
            Settings = day => GameDesign.Create(day).ToJson(),
            Game = setup => new GameRules(setup),
        });
        using var again = await PlayerClient.Login(services.Addresses, PlayerClient.Device("first"));
        Assert.Equal(coins, again.Properties["coins"]);
        Assert.DoesNotContain(services.Log, line => line.Contains("failed"));

        // Whatever a cut connection swallowed, the client has it all again when it is back.
        again.Properties.Clear();
        Assert.Equal("Client_onReloginBaseappSuccessfully", (await again.Relogin(services.Addresses)).Name);
        foreach (var list in new[] { "initializeColletion", "initializeDailyQuest", "initializePushGifts", "setTimeLord" })
        {
            await again.ExpectCall(list);
        }

        // The properties were emptied before the relogin, so a name found here has been sent
        // again.
        Assert.Equal(again.Definition.PropertyNames, again.Properties.Keys);
    }
}
