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
        Open(copies, left);
        var friends = Account.inGameFriends.ConvertAll(friend => friend.user_dbID);
        friends.ForEach(Popup.Toggle);
        _game.Step();
        Assert.Equal(expected, Chosen);
        Assert.Equal(expected > 0, _game.Find("Send")!.Get<Velmora.Engine.Button>()!.Interactable);
        if (expected > 0)
        {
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
        Refill(5);
        Assert.False(_game.IsShown("SuccessfulSendPopup"));
        _game.LetAnswer().Tap("Send").Step(2);
        Refill(4);
        _game.WaitFor("SuccessfulSendPopup/Collection", 2).WaitForEnd("FriendsStatueSendPopup", 2);
    }

    private int Chosen => _game.Find("Rows")!.GetAllInChildren<FriendChoice>().Count(row => row.Object.Find("Check")!.IsActive);

    private void Open(int copies, short left)
    {
        var session = GameSessionTests.Session(_game);
        _game.WaitUntil(() => !session.IsBlockInput, "the game free");
        Account.addDefinedProperty("available_statues_count", left);
        Account.set_available_statues_count(null);
        Refill(copies);
        session.uiManager!.OpenPopupWithParameters(GameUIEnum.FriendsStatueSendPopup, new FriendsStatueSendData(0, 3), autoOpen: false);
        _game.WaitFor("ChoiceRow").Seconds(1);
    }

    private void Refill(int copies)
    {
        Shelves.Fill(Account, (pack, statue) => (pack, statue) == (0, 3) ? copies : 0, unlocked: 1);
        _game.Step(3);
    }
}
