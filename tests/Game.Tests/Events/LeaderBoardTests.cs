/*
 * Feeds the open leaderboard popup with made-up answers through SERVER_ACCOUNT_LEADERBOARDGLOBAL
 * and reads back the rows it draws, with their places and names and the pinned row. A last answer
 * is sent while the popup closes.
 */
using Velmora.Engine;
using Velmora.Game.Net;

namespace Velmora.Game.Tests;

/// <summary>The stars' leaderboard always holds the player, whatever the server sends and when.</summary>
public sealed class LeaderBoardTests
{
    [Fact]
    public void The_player_has_a_row_at_the_right_place()
    {
        using var player = new SlotPlayer();
        var (game, account) = (player.Game, player.Account);
        player.Session.uiManager!.OpenPopup(GameUIEnum.LeaderboardPopup, autoOpen: false);
        game.WaitFor("LeaderboardPopup/You").Seconds(1).Tap("GlobalTab").WaitUntil(() => account.lb_place > 0, "the answer is here").Seconds(1);
        // The answers leave the player out, so his row is added at the end and carries
        // account.lb_place, not its position in the list. The pinned row is expected from place 8
        // on.
        foreach (var (others, place, pinned) in new (uint[], ulong, bool)[]
        {
            // The last of the global list is not the last of all.
            ([9, 8, 7], account.lb_place, account.lb_place > 7),
            ([], account.lb_place, account.lb_place > 7),
            ([.. Enumerable.Range(1, 10).Select(stars => (uint)stars)], account.lb_place, account.lb_place > 7),
        })
        {
            // The second answer comes before the first is drawn.
            for (var answer = 0; answer < 2; answer++)
            {
                Event.fireOut(Events.SERVER_ACCOUNT_LEADERBOARDGLOBAL, [.. others.Select((stars, i) => new Account.TLeaderBoardItem { user_dbid = (ulong)i + 10, stars = stars })]);
            }

            game.Seconds(2);
            var rows = game.Find("LeaderboardPopup/List")!.GetAllInChildren<LeaderBoardElement>();
            // One row more than was sent: his own, and only once, though two answers came.
            Assert.Equal(others.Length + 1, rows.Count);
            Assert.Equal((account.dbid, place), (rows[^1].dbID, rows[^1].rank));
            Assert.Equal(pinned, game.IsShown("LeaderboardPopup/Mine"));
        }

        // Who has not chosen a name is called so in the reader's language.
        game.Stage.Texts.Language = "RU";
        Event.fireOut(Events.SERVER_ACCOUNT_LEADERBOARDGLOBAL, [new Account.TLeaderBoardItem { user_dbid = 10, name = "Islander 10" }, new Account.TLeaderBoardItem { user_dbid = 11, name = "Islander Ann" }]);
        game.Seconds(2);
        // A name made of Islander and the row's own id counts as not chosen and is translated; any
        // other ending, as in the second row, leaves it as it is.
        Assert.Equal(["Островитянин 10", "Islander Ann"], game.Find("LeaderboardPopup/List")!.GetAllInChildren<LeaderBoardElement>().Take(2).Select(row => row.Object.Find("Name")!.Get<Text>()!.Value));

        game.Tap("LeaderboardPopup/CloseButton");
        // Arrives while the popup is closing; the look at game.Errors below shows whether handling
        // it threw an exception.
        Event.fireOut(Events.SERVER_ACCOUNT_LEADERBOARDGLOBAL, [new Account.TLeaderBoardItem { user_dbid = 10, stars = 1 }]);
        game.WaitForEnd("LeaderboardPopup");
        player.WaitForMachine();
        Assert.DoesNotContain(game.Errors, error => error.Contains("xception", StringComparison.Ordinal));
    }
}
