/*
 * Drives the popup that sends one statue to several friends, and the one that offers statues to a
 * single friend. Open sets the day's count and the copies before it brings up the first popup, and
 * Refill changes the copies afterwards. The popup takes a sending as done when the copies fall, so
 * the tests bring about that fall themselves. HoldAnswers and LetAnswer fix what happens before
 * the server's reply arrives.
 */
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>A statue that the player looks at, for several friends at once.</summary>
public sealed class StatuesForFriendsTests : IDisposable
{
    private readonly GameDriver _game = GameSessionTests.Open();

    private static Account Account => GameManager.account!;

    private FriendsStatueSendPopup Popup => _game.Find("FriendsStatueSendPopup")!.Get<FriendsStatueSendPopup>()!;

    public void Dispose() => _game.Dispose();

    /// <summary>Copies owned and statues left for the day: whichever is less holds back all who are not chosen.</summary>
    [Theory]
    [InlineData(9, 2, 2)]
    [InlineData(2, 5, 1)]
    [InlineData(1, 5, 0)]
    public void No_more_friends_can_be_chosen_than_there_are_statues(int copies, short left, int expected)
    {
        // One copy stays with the player, so the limit is the smaller of copies - 1 and left: 9
        // and 2 give 2, 2 and 5 give 1, 1 and 5 give 0.
        Open(copies, left);
        var friends = Account.inGameFriends.ConvertAll(friend => friend.user_dbID);
        friends.ForEach(Popup.Toggle);
        _game.Step();
        Assert.Equal(expected, Chosen);
        Assert.Equal(expected > 0, _game.Find("Send")!.Get<Velmora.Engine.Button>()!.Interactable);
        if (expected > 0)
        {
            // The first friend gives up a place and the last one takes it. This needs more friends
            // than the limit, or the count would fall.
            Popup.Toggle(friends[0]);
            Popup.Toggle(friends[^1]);
            Assert.Equal(expected, Chosen);
        }
    }

    /// <summary>Shelves that change for another reason are no sign that the statues were sent.</summary>
    [Fact]
    public void Only_the_own_sending_closes_the_popup()
    {
        Open(copies: 4, left: 5);
        Popup.Toggle(Account.inGameFriends[0].user_dbID);
        Refill(4);
        Assert.True(_game.IsShown("FriendsStatueSendPopup"));
        _game.HoldAnswers().Tap("Send").Seconds(0.2);
        // The copies rise from 4 to 5 while the sending is unanswered, which must not pass for
        // success.
        Refill(5);
        Assert.False(_game.IsShown("SuccessfulSendPopup"));
        _game.LetAnswer().Tap("Send").Step(2);
        // From 5 down to 4: one statue has gone to the one chosen friend.
        Refill(4);
        _game.WaitFor("SuccessfulSendPopup/Collection", 2).WaitForEnd("FriendsStatueSendPopup", 2);
    }

    /// <summary>Nobody gets a statue then, and nobody says so.</summary>
    [Fact]
    public void When_a_chosen_friend_leaves_the_others_can_still_have_theirs()
    {
        Open(copies: 5, left: 5);
        var leaver = Account.inGameFriends[0].user_dbID;
        Popup.Toggle(leaver);
        Popup.Toggle(Account.inGameFriends[1].user_dbID);
        _game.HoldAnswers();
        // The removal is requested before the sending, so the sending names somebody who is no
        // longer a friend.
        Account.reqRemoveFriend(leaver);
        _game.Tap("Send").LetAnswer().Step();
        Assert.Equal(1, Chosen);
        _game.Tap("Send").Step(2);
        Refill(4);
        _game.WaitFor("SuccessfulSendPopup/Collection", 2).WaitForEnd("FriendsStatueSendPopup", 2);
    }

    [Fact]
    public void A_friend_who_has_left_is_offered_nothing()
    {
        var session = GameSessionTests.Session(_game);
        _game.WaitUntil(() => !session.IsBlockInput, "the game free");
        session.windowsManager!.OpenTabByType(WindowsManager.States.Friends, ignorePopupOpened: true);
        _game.WaitFor("FriendRow").Seconds(1).Tap("StatuesTab").Seconds(1);
        Ask().WaitFor("SendStatuesPopup").Seconds(1);
        Leave();
        _game.WaitForEnd("SendStatuesPopup", 2).Seconds(0.5).HoldAnswers();

        // He leaves before the list of what he lacks has come.
        Ask();
        Leave();
        _game.LetAnswer().Seconds(1);
        Assert.False(session.uiManager!.IsPopupOpened());

        // Ask and Leave look up the first row anew at each call, so the second round deals with
        // the friend who has moved up.
        GameDriver Ask()
        {
            _game.Find("Rows")!.GetAllInChildren<FriendElementBody>()[0].Send();
            return _game.Step(2);
        }

        void Leave() => Account.reqRemoveFriend(_game.Find("Rows")!.GetAllInChildren<FriendElementBody>()[0].Row.Friend.user_dbID);
    }

    /// <summary>
    /// Counts the check marks on the rows, which is what the player sees, and not what the popup
    /// has noted.
    /// </summary>
    private int Chosen => _game.Find("Rows")!.GetAllInChildren<FriendChoice>().Count(row => row.Object.Find("Check")!.IsActive);

    private void Open(int copies, short left)
    {
        var session = GameSessionTests.Session(_game);
        _game.WaitUntil(() => !session.IsBlockInput, "the game free");
        Account.addDefinedProperty("available_statues_count", left);
        Account.set_available_statues_count(null);
        Refill(copies);
        // The pair (0, 3) must match the one in Refill, which gives all other statues no copies.
        session.uiManager!.OpenPopupWithParameters(GameUIEnum.FriendsStatueSendPopup, new FriendsStatueSendData(0, 3), autoOpen: false);
        _game.WaitFor("ChoiceRow").Seconds(1);
    }

    private void Refill(int copies)
    {
        Shelves.Fill(Account, (pack, statue) => (pack, statue) == (0, 3) ? copies : 0, unlocked: 1);
        _game.Step(3);
    }
}
