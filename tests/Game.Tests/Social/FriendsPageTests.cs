/*
 * Drives the friends' page of a running game against its services and compares the screen with the
 * account. The constructor opens the tab and waits for a row, so each test starts on a filled
 * page. A player from elsewhere is a PlayerClient whose calls run inside Meanwhile. Where a late
 * answer matters, HoldAnswers comes before the tap and LetAnswer after the checks or the wait.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>The friends' page on the real rules, with islanders who live here and a player from elsewhere.</summary>
public sealed class FriendsPageTests : IDisposable
{
    private readonly GameDriver _game = GameSessionTests.Open();

    public FriendsPageTests()
    {
        var session = GameSessionTests.Session(_game);
        _game.WaitUntil(() => !session.IsBlockInput, "the game free");
        session.windowsManager!.OpenTabByType(WindowsManager.States.Friends, ignorePopupOpened: true);
        _game.WaitFor("FriendRow").Seconds(1);
    }

    private static Account Account => GameManager.account!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_gift_flies_off_and_another_comes_back()
    {
        // While the answer is held, the row already shows the gift as under way, but the thanks
        // have to wait for the server.
        _game.HoldAnswers().Tap("FriendSend/Act").Seconds(1);
        Assert.Equal("On its way", _game.Read("FriendSendInactive/Time"));
        Assert.False(_game.IsShown("SuccessfulSendPopup"));
        _game.LetAnswer().WaitFor("SuccessfulSendPopup/Collection", 5).Seconds(1);
        // Two beginnings are allowed because the countdown is already running when it is read.
        Assert.Matches("^(19|20):", _game.Read("FriendSendInactive/Time"));
        Assert.Single(Account.inGameFriends, friend => friend.last_send_gift_time > 0);

        // The banner is in nobody's way.
        Assert.False(GameSessionTests.Session(_game).IsBlockInput);
        // Sends to everybody who is left. With no free row remaining the button must go dead, and
        // each friend must carry a sending time.
        _game.Tap("SendAll").WaitForEnd("FriendSend").Step();
        Assert.False(_game.Find("SendAll")!.Get<Button>()!.Interactable);
        Assert.All(Account.inGameFriends, friend => Assert.NotEqual(0ul, friend.last_send_gift_time));

        // In steps that are too short for the server to miss the player.
        while (!Account.events.Exists(entry => entry.event_type == EEventType.gift_statues))
        {
            // Keeps the loop from running for ever: if no statue has come within seven days of the
            // sending, the test fails here.
            Assert.True(Account.inGameFriends.TrueForAll(friend => Account.getServerTime() - friend.last_send_gift_time < 7 * 86400), "a present within a week");
            if (Account.events.Find(entry => entry.event_type == EEventType.gift) is { } capsule)
            {
                // Friends send no more to whoever leaves all lying.
                Account.reqUseEvent(capsule.event_id, true);
                _game.WaitFor("RewardPopup").Tap("Capsule").Tap("Complete").WaitForEnd("RewardPopup");
            }

            _game.Away(TimeSpan.FromMinutes(5)).Seconds(1);
        }

        // Counted over all the collections, since the test does not know which statue the present
        // holds; opening it must add exactly one.
        var statues = Account.collections.Sum(pack => pack.OwnedStatues);
        _game.Tap("StatuesTab").Seconds(0.5).Tap("FriendOpen/Act").WaitFor("RewardGiftStatuesPopup").Seconds(1).Tap("RewardGiftStatuesPopup").WaitForEnd("RewardGiftStatuesPopup");
        Assert.Equal(statues + 1, Account.collections.Sum(pack => pack.OwnedStatues));
        // Once the present is opened, the same friend is due an answer, and for statues the button
        // leads to a popup first.
        _game.Tap("FriendSendBack/Act").WaitFor("SendStatuesPopup");
    }

    [Fact]
    public void Newcomers_know_when_their_gifts_to_each_other_will_come()
    {
        using var other = _game.Meanwhile(() => PlayerClient.Login(_game.Services!.Addresses, PlayerClient.Device("other")));
        var (me, him) = (Account.dbid, (ulong)other.Properties["dbid"]);
        // Both sides accept, each with the other's dbid, before the friendship is waited for.
        Account.friendInviteAccept(him);
        _game.Step().Meanwhile(() => other.Ask("friendInviteAccept", me));
        _game.WaitUntil(() => Account.inGameFriends.Exists(friend => friend.user_dbID == him), "friends", 1).Step(2);
        var row = _game.Find("Rows")!.GetAllInChildren<FriendElementBody>().Find(row => row.Row?.Friend.user_dbID == him)!;
        // Called on this very row, since a tap by name could land on another friend's button.
        row.Send();
        _game.WaitFor("SuccessfulSendPopup/Collection", 5).Seconds(1);
        Assert.Contains("once your island is built", _game.Read("Collection/Words"));
        Assert.Equal("Once your island is built", _game.Read("Packed/Words"));

        // His gift changes the words from the player's island to his, yet there is nothing to open
        // until he has levelled up below.
        _game.Meanwhile(() => other.Ask("reqSendGift", me));
        _game.WaitUntil(() => _game.Read("Packed/Words") == "Once their island is built", "the promise", 2);
        Assert.False(_game.IsShown("FriendOpen") || _game.IsShown("GiftsWaiting"));
        _game.Meanwhile(() => other.Ask("cheatsLevelUp"));
        // Row is read afresh at each check, so the change is seen without looking up the element
        // again.
        _game.WaitUntil(() => row.Row.State == InboxType.FriendOpen, "the gift", 2);
    }

    [Fact]
    public void After_a_lost_answer_a_friend_stands_as_the_server_knows_him()
    {
        // The line is cut while the answer is held back, so the row has to be right from what the
        // login brings: one gift sent, and a countdown instead of the words for a gift under way.
        _game.HoldAnswers().Tap("FriendSend/Act").CutConnection().Seconds(0.2).LetAnswer().WaitForLogin().Step();
        Assert.Single(Account.inGameFriends, friend => friend.last_send_gift_time > 0);
        Assert.Contains(":", _game.Read("FriendSendInactive/Time"), StringComparison.Ordinal);
    }

    [Fact]
    public void Who_is_asked_by_code_becomes_a_friend_when_he_agrees()
    {
        using var other = _game.Meanwhile(() => PlayerClient.Login(_game.Services!.Addresses, PlayerClient.Device("other")));
        var (me, him) = (Account.dbid, (ulong)other.Properties["dbid"]);
        _game.Tap("Code").WaitFor("AddFriendsPopup/Own").Seconds(1);
        Assert.Equal(Account.IntToStr((long)me), _game.Read("AddFriendsPopup/Code"));
        // Eleven digits are not enough for the Add button; the twelfth, typed below, brings it
        // out. That code belongs to no friend to be had, so the tap ends in an error popup.
        _game.Tap("Copy").Tap("Insert").Type("12345678901");
        Assert.Equal(Account.IntToStr((long)me), _game.Stage.Device.Clipboard.Text);
        Assert.False(_game.IsShown("Add"));
        _game.Type("2").Tap("Add").WaitFor("ErrorsPopup").Seconds(1).Tap("ErrorsPopup/Button").WaitForEnd("ErrorsPopup");

        // However often the button is pressed while the answer is late, he is asked once.
        _game.Tap("Clear").Tap("Field").Type(Account.IntToStr((long)him)).HoldAnswers().Tap("Add").Tap("Add").Seconds(1).LetAnswer();
        _game.WaitForEnd("AddFriendsPopup").Step();
        Assert.False(_game.IsShown("ErrorsPopup"));

        // He has to agree, and then he is there before the player's eyes.
        var letter = (Dictionary<string, object>)_game.Meanwhile(() => other.ExpectCall("addEvent"))[0];
        // His invitation arrived as an event; using it with 1 is his consent, and only then does
        // the friend appear.
        _game.Meanwhile(() => other.Ask("reqUseEvent", letter["event_id"], (byte)1));
        _game.WaitUntil(() => Account.inGameFriends.Exists(friend => friend.user_dbID == him), "friends", 1).Step(2);
        // Only active rows count, so that hidden ones left in the list do not spoil the
        // comparison.
        Assert.Equal(Account.inGameFriends.Count, _game.Find("Rows")!.Children.Count(row => row is { Name: "FriendRow", IsActive: true }));
    }

    [Fact]
    public void A_friend_goes_when_the_player_has_said_it_twice()
    {
        // Refusing must leave this number alone, and agreeing must lower it by one both in the
        // account and on the page.
        var count = Account.inGameFriends.Count;
        _game.Tap("More").Seconds(0.5).Tap("Remove").WaitFor("Farewell").Tap("Farewell/No").WaitForEnd("Farewell").Step();
        Assert.Equal(count, Account.inGameFriends.Count);
        _game.Seconds(0.5).Tap("More").Seconds(0.5).Tap("Remove").WaitFor("Farewell").Tap("Farewell/Yes").Seconds(0.5);
        Assert.Equal(count - 1, Account.inGameFriends.Count);
        Assert.Equal(count - 1, _game.Find("Rows")!.Children.Count(row => row is { Name: "FriendRow", IsActive: true }));
    }

    [Fact]
    public void Friends_of_the_social_network_are_invited_from_a_list()
    {
        var screens = new ScriptedScreens(_game.Stage);
        _game.Stage.Device.Screens = screens;
        // The answers are used up in order: the first tap on the network is cancelled and opens no
        // list, the second is accepted.
        screens.Answers.Enqueue(DeviceAnswer.Cancel);
        screens.Answers.Enqueue(DeviceAnswer.Accept);
        _game.Tap("Network").Seconds(0.5);
        Assert.False(_game.IsShown("InviteFriendsListPopup"));
        _game.Tap("Network").WaitFor("InviteFriendsListPopup").Seconds(1);

        // Who is a friend here already is marked as one from there.
        var marked = _game.Stage.Root.GetAllInChildren<FriendElementBody>(includeInactive: false)
            .FindAll(row => row.Object.Find("Friend")!.Find("Facebook") is { IsActive: true }).ConvertAll(row => row.Row.Friend.user_dbID);
        Assert.NotEmpty(marked);
        // Compares the order too: the marked rows must stand as the friends do in the account.
        Assert.Equal(Account.inGameFriends.Select(friend => friend.user_dbID).Where(Account.friends_out_account.Contains), marked);

        _game.Tap("Send").WaitFor("SuccessfulSendPopup/RequestWords", 2);
        Assert.Equal("Choose a friend first.", _game.Read("RequestWords"));

        // Counted before the invitations go out, because the friends' list then grows. With 5
        // friends and 3 people from the network, 1 of them a friend already, there are 2 strangers
        // and 7 friends in the end.
        var (before, strangers) = (Account.inGameFriends.Count, Account.friends_out_account.Count(id => !Account.inGameFriends.Exists(friend => friend.user_dbID == id)));
        _game.Tap("All").Tap("Send").WaitForEnd("InviteFriendsListPopup");
        _game.Away(TimeSpan.FromMinutes(1)).WaitUntil(() => Account.inGameFriends.Count == before + strangers, "all of them friends");
    }
}
