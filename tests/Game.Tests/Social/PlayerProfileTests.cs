/*
 * Plays the profile popup as a player would and reads the outcome from the account and the image
 * loader. The constructor holds each test back until the session no longer blocks input. Open then
 * asks for the popup by message, and Faces lists the visible cells from left to right; the middle
 * one is the face that Confirm takes.
 */
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>The player chooses a name and a face.</summary>
public sealed class PlayerProfileTests : IDisposable
{
    private readonly GameDriver _game = GameSessionTests.Open();

    public PlayerProfileTests()
    {
        var session = GameSessionTests.Session(_game);
        _game.WaitUntil(() => !session.IsBlockInput, "the game free");
    }

    private static Account Account => GameManager.account!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Name_and_face_reach_the_server_and_the_rest_of_the_game()
    {
        Open();
        Assert.Equal(["avatars/31", "avatars/0", "avatars/1"], Faces);
        // Two taps in a row move the faces by one place: the middle goes from avatars/0 to
        // avatars/31, so the list wraps round.
        _game.Tap("Back").Tap("Back").Seconds(0.5);
        Assert.Equal(["avatars/30", "avatars/31", "avatars/0"], Faces);
        _game.Tap("PlayerProfilePopup/Name");
        _game.Stage.Input.Press(Key.SelectAll);
        // The hyphen and the leading spaces go, the double space becomes one, and the name ends at
        // 15 characters: 9 letters, a space and 5 digits.
        _game.Type("  Анна-Мария  1234567890").Tap("Confirm").WaitForEnd("PlayerProfilePopup").Step();
        Assert.Equal(("АннаМария 12345", "%faq%31"), (Account.name, Account.icon));
        Assert.Equal("avatars/31", _game.Core.resourceManager.ImageLoader!.MyAvatar!.Name);

        Open();
        Assert.Equal(["avatars/30", "avatars/31", "avatars/0"], Faces);

        // A word taken out of the middle leaves its spaces.
        _game.Tap("PlayerProfilePopup/Name");
        _game.Stage.Input.Press(Key.SelectAll);
        _game.Type("Ada X");
        _game.Stage.Input.Press(Key.Backspace);
        _game.Type("Low");
        _game.Stage.Input.Press(Key.Home);
        _game.Type("B ");
        Assert.Equal("B Ada Low", _game.Find("PlayerProfilePopup/Name")!.Get<TextField>()!.Value);
        // The caret stands behind "B ", so three deletions take out "Ada" and leave two spaces,
        // which Confirm makes one.
        Enumerable.Range(0, 3).ToList().ForEach(_ => _game.Stage.Input.Press(Key.Delete));
        _game.Tap("Confirm").WaitForEnd("PlayerProfilePopup").Step();
        Assert.Equal("B Low", Account.name);
    }

    private string[] Faces => [.. _game.Find("PlayerProfilePopup")!.GetAllInChildren<PlayerProfileAvatarElement>()
        .Where(cell => cell.Object.IsActive).OrderBy(cell => cell.Object.LocalPosition.X).Select(cell => cell.Object.Find("Face")!.Get<Picture>()!.Sprite!.Name)];

    private void Open()
    {
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.PlayerProfilePopup, false);
        _game.WaitFor("PlayerProfilePopup").Seconds(1);
    }
}
