/*
 * Leaves one game open through five absences of a day each and checks that it takes up events
 * ending later than all it knew before, after which two spins bring the account to the active fuel
 * bar and tournament.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

public class LongPlayTests
{
    /// <summary>Nobody restarts a game that stands open on a desk.</summary>
    [Fact]
    public void A_game_left_open_for_a_week_takes_up_the_new_weeks_events()
    {
        using var player = new SlotPlayer();
        player.Rewrite(data => (data["Level"], data["Spins"]) = (10, 500));
        player.Spin();
        var last = GameManager.gameSettings!.events.Max(entry => entry.end_time);

        for (var day = 0; day < 5; day++)
        {
            player.Game.Away(TimeSpan.FromDays(1)).Seconds(3);

            // What the new day brings comes first.
            player.WaitForMachine();
        }

        player.Game.WaitUntil(() => GameManager.gameSettings!.events.Max(entry => entry.end_time) > last, "the new week's events are known", 600);
        player.WaitForMachine();
        player.Spin();
        player.Spin();
        Assert.Equal(GameManager.gameSettings!.GetActiveEventsByType(GameEventType.FuelBar)![0].id, player.Account.mfb_cur);
        // Without an active race the list may be null, and then the account has to hold 0.
        Assert.Equal(GameManager.gameSettings.GetActiveEventsByType(GameEventType.Tournament)?[0].id ?? 0, player.Account.current_tournament_id);
    }
}
