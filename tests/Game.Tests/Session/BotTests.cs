/*
 * Lets automated players use the game and its screens to show that they do not get stuck. One test
 * runs a bot with a fixed seed for ten minutes; the other opens each sample popup and repeats
 * BotAction on those that implement IBotPlayed until they close. Both also demand a minimum of
 * spins or screens, so that an idle run cannot pass.
 */
using Velmora.Tests;

namespace Velmora.Game.Tests;

public class BotTests
{
    [Fact]
    public void The_game_plays_itself()
    {
        using var game = GameDriver.Start(new() { WithStartPopups = true, Services = options => options with { DebugMask = 0x401 } });
        List<string> told = [];
        var player = new BotPlayer(game, seed: 2, isRich: true, told.Add).Play(TimeSpan.FromMinutes(10));
        Assert.True(player.Standstills == 0, string.Join('\n', told));
        Assert.True(GameManager.account!.analytics_spin_counter > 20, "There were hardly any spins.");
    }

    /// <summary>However chance chooses, the player gets through.</summary>
    [Fact]
    public void Screens_lead_an_automated_player_on()
    {
        using var game = GameSessionTests.Open();
        var session = GameSessionTests.Session(game);
        var played = 0;
        foreach (var kind in SamplePopups.All(game.Stage))
        {
            SamplePopups.Open(session, kind);
            if (session.uiManager!.GetRoot().GetInChildren<IBotPlayed>(includeInactive: false) is Popup popup)
            {
                played++;
                game.WaitUntil(() => IsLeft(popup), $"left {kind}");
            }

            session.uiManager.DestroyAllPopups();
            game.Seconds(0.3);
        }

        Assert.True(played > 10, $"Only {played} screens were played.");
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));

        static bool IsLeft(Popup popup)
        {
            if (popup.IsOpen)
            {
                ((IBotPlayed)popup).BotAction();
            }

            // Asked again after the action, because BotAction may itself have closed the popup;
            // otherwise WaitUntil calls this once more.
            return !popup.IsOpen;
        }
    }
}
