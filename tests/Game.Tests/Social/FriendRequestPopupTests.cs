/*
 * Logs in a second player, who asks for friendship while the first stands at the slot machine. The
 * request is either accepted in its popup or put off and then answered in the inbox.
 */
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Somebody wants to be a friend.</summary>
public sealed class FriendRequestPopupTests
{
    [Theory]
    [InlineData("Accept", 1)]
    [InlineData("Decline", 0)]
    public void Who_asks_is_met_at_the_pier_and_whoever_is_put_off_waits_in_the_news(string answer, int friends)
    {
        // The request popup opens uncalled between spins, which needs the news switched on.
        using var player = new SlotPlayer(withNews: true);
        var (game, account) = (player.Game, player.Account);
        using var other = game.Meanwhile(() => PlayerClient.Login(game.Services!.Addresses, PlayerClient.Device("other")));
        var him = (ulong)other.Properties["dbid"];
        game.Meanwhile(() => other.Ask("reqSendInviteDBID", 1, account.dbid));
        game.WaitFor("FriendRequestPopup/GuestName").Seconds(1);
        // This row ends inside the branch; the inbox steps below run for the other answer.
        if (answer == "Accept")
        {
            // Until the server answers, the popup stays and no thanks appear. The two taps must
            // still make one friend.
            game.HoldAnswers().Tap("Yes").Tap("Yes").Seconds(1);
            Assert.True(game.IsShown("FriendRequestPopup") && !game.IsShown("SuccessfulSendPopup"));
            game.LetAnswer().WaitFor("SuccessfulSendPopup/RequestWords", 2).WaitForEnd("FriendRequestPopup", 2);
            Assert.Single(account.inGameFriends, friend => friend.user_dbID == him);
            return;
        }

        game.Tap("Later").WaitForEnd("FriendRequestPopup");
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.InboxPopup, false);
        game.WaitFor("InboxPopup/FriendRequest").Seconds(1).Tap($"FriendRequest/{answer}").WaitForEnd("FriendRequest");
        Assert.Equal(friends, account.inGameFriends.Count(friend => friend.user_dbID == him));
    }
}
