/*
 * Sends links out of a running game and follows links into it, with its services answering. Other
 * players are PlayerClients; where the web service is asked, a WebUser signs in with the same dbid
 * and ticket. Tests that need room for a popup call WaitForMoment first. One test replaces _game
 * by a game started differently, and Dispose closes whichever is current.
 */
using System.Globalization;
using Velmora.Engine;
using Velmora.Game.Net;
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Links that leave the game, and links that lead into it, on the real services.</summary>
public sealed class LinkTests : IDisposable
{
    private GameDriver _game = GameSessionTests.Open();

    private static Account Account => GameManager.account!;

    private ServiceAddresses Addresses => _game.Services!.Addresses;

    private Device Device => _game.Stage.Device;

    public void Dispose() => _game.Dispose();

    /// <param name="late">Seconds until the services answer; after three the popup has gone without its thanks.</param>
    [Theory]
    [InlineData(0.5)]
    [InlineData(4)]
    public void An_invitation_puts_a_link_on_the_clipboard_that_brings_its_guest_to_the_player(double late)
    {
        WaitForMoment();
        Invitation.Share();
        Invitation.Share();
        _game.WaitUntil(() => Device.Clipboard.Text.Contains("smart-share?shl=", StringComparison.Ordinal), "a link to share", 5);
        // The link is the last word of the shared text, and its code is what follows the last
        // equals sign.
        var link = Device.Clipboard.Text.Split(' ')[^1];

        using var guest = _game.Meanwhile(() => PlayerClient.Login(Addresses, PlayerClient.Device("guest")));
        var dbid = (ulong)guest.Properties["dbid"];
        using var web = new WebUser(Addresses, $"{dbid}", guest.Ticket);
        var found = _game.Meanwhile(() => web.Ask("smart-share.getShortLinkData", $$"""{"shl":"{{link.Split('=')[^1]}}"}"""));
        // The code leads back to the inviter: the field f holds the player's dbid.
        Assert.Equal($"{Account.dbid}", found.Data.GetProperty("f").GetString());
        _game.Meanwhile(() => guest.Ask("reqRefferalOwnerRegistration", Account.dbid));
        _game.Meanwhile(() => guest.Ask("friendInviteAccept", Account.dbid));
        _game.WaitUntil(() => Account.inGameFriends.Exists(friend => friend.user_dbID == dbid), "friends", 1);

        // He builds his first island, and thanks come at once.
        var spins = Account.spins;
        // The spins were read just before, so the difference below is the reward alone.
        _game.Meanwhile(() => guest.Ask("cheatsLevelUp"));
        // Claim is tapped twice before the server answers, and the reward must still be added
        // once. The last four seconds let the counter finish rolling before the coins are read.
        _game.WaitFor("AddFriendsRewardPopup/Claim", 5).Seconds(1).HoldAnswers().Tap("Claim").Tap("Claim").Seconds(late).LetAnswer().WaitForEnd("AddFriendsRewardPopup", 5).Seconds(4);
        Assert.Equal(spins + GameManager.gameSettings!.reward_refferal.ureward.spins, Account.spins);
        Assert.Equal(Account.coins.ToString("n0", CultureInfo.InvariantCulture), _game.Read("HUD/Coins"));
        // No coins may be left listed as still coming in, now that the display agrees with the
        // account.
        Assert.Empty(Account.GetAllIncomingValuesByType<Account.Coins>());
    }

    [Fact]
    public void What_is_shared_has_a_picture()
    {
        WaitForMoment();
        using var web = new HttpClient();
        var session = GameSessionTests.Session(_game);
        List<string> pictures = [];
        // Subscribed before the first popup opens, so that no shared picture is missed.
        Messages.Subscribe(MsgName.SOCIAL_SHARE, session, (string _, string _, string picture) => pictures.Add(picture));
        foreach (var popup in new[] { GameUIEnum.CompletePopup, GameUIEnum.CompleteWorldPopup, GameUIEnum.NewHelperPopup, GameUIEnum.DailyBonusSharePopup })
        {
            SamplePopups.Open(session, popup);
            _game.WaitFor($"{popup}/Share").Seconds(1).Tap("Share").Seconds(1);
            // Clears the screen, so that the next tap on Share cannot hit the popup before.
            session.uiManager!.DestroyAllPopups();
        }

        Assert.Equal(4, pictures.Count);
        // Each picture is really fetched from its address; a link that leads to a page or an error
        // would show another content type.
        Assert.All(pictures, picture => Assert.Equal("image/png", _game.Meanwhile(() => web.GetAsync(picture)).Content.Headers.ContentType?.MediaType));
    }

    [Fact]
    public void A_friends_link_makes_friends_and_says_so_once()
    {
        WaitForMoment();
        using var friend = _game.Meanwhile(() => PlayerClient.Login(Addresses, PlayerClient.Device("friend")));
        _game.Meanwhile(() => friend.Ask("reqChangeName", "Ада"u8.ToArray()));
        var dbid = FollowLinkOf(friend);
        _game.WaitFor("AddFriendsNewFriendPopup/GuestName", 10);
        _game.WaitUntil(() => _game.Read("GuestName") == "Ада", "the friend's name", 5);
        Assert.Contains(Account.inGameFriends, known => known.user_dbID == dbid);

        // Whoever leaves before he has read it finds the greeting when he comes back.
        _game.Pause(true).Pause(false).Seconds(3).KillGame().StartGame();
        _game.WaitForLogin();
        // Asks for the greeting after the restart; it must still be there because nobody has
        // tapped Ok yet.
        Messages.Send(MsgName.SHOW_START_POPUP, PopupType.Refferals);
        _game.WaitFor("AddFriendsNewFriendPopup/GuestName", 10);
        _game.Seconds(1).Tap("Ok").WaitForEnd("AddFriendsNewFriendPopup");

        // Leaves and returns in the same way as before, but now the greeting has been read and
        // must stay away.
        _game.Pause(true).Pause(false).Seconds(3);
        Assert.False(_game.IsShown("AddFriendsNewFriendPopup"));
        // The web service, asked as the player, must also name the sender of the link as the
        // referrer.
        Assert.Equal($"{dbid}", _game.Meanwhile(async () =>
        {
            using var me = new WebUser(Addresses, $"{Account.dbid}", EntityNetApp.app!.username);
            return (await me.Ask("user.my", "{}")).Data.GetProperty("referrer_id").GetString();
        }));
    }

    [Fact]
    public void The_next_player_on_the_device_is_not_taken_for_the_last()
    {
        var web = QSDK.RefferalsManager.GetInstance().CoreServer;
        _game.WaitUntil(() => web.IsLoggedIn, "known to the web service");
        web.SaveUser("Ада");
        // Another id takes over on the same device. The name saved a moment ago must not pass to
        // it.
        web.Init("7");
        Assert.Equal(("7", ""), (web.GetMyUser()!.id, web.GetMyUser()!.name));
    }

    [Fact]
    public void A_newcomer_who_has_left_on_the_first_road_is_greeted_at_its_end()
    {
        // The game from the field has to be closed before another starts. The new one shows start
        // popups and still has the out-of-spins gift and the autospin tutorial ahead.
        _game.Dispose();
        _game = GameDriver.Start(new DriverOptions { WithStartPopups = true, TutorialsToCome = Account.GiftOutOfSpins | (uint)FUETypes.Autospin.Mask() });
        _game.WaitForLogin();
        using var friend = _game.Meanwhile(() => PlayerClient.Login(Addresses, PlayerClient.Device("friend")));
        var dbid = FollowLinkOf(friend);
        _game.WaitUntil(() => Account.inGameFriends.Exists(known => known.user_dbID == dbid), "friends", 10);
        // The friendship is made already, but eight seconds after the restart the greeting must
        // still be waiting behind the tutorial.
        _game.RestartGame().WaitForLogin().Seconds(8);
        Assert.False(_game.IsShown("AddFriendsNewFriendPopup"));

        _game.Find("AutospinTutorialPopup")!.Get<AutospinTutorialPopup>()!.ClosePopupByClick();
        _game.Seconds(1);
        // With the tutorial skipped the gift comes next, and the greeting follows only when that
        // has been claimed and closed.
        FUEManager.Instance.SkipAutospin();
        _game.WaitFor("GiftPopup/Claim", 10).Seconds(2).Tap("GiftPopup/Claim");
        _game.WaitForEnd("GiftPopup").WaitFor("AddFriendsNewFriendPopup/GuestName", 30);
    }

    [Fact]
    public void A_reward_link_pays_once_and_a_stranger_one_says_that_it_is_over()
    {
        WaitForMoment();
        var link = GameManager.gameSettings!.events.Find(entry => entry.type == GameEventType.RewardLink)!.uid;

        // There is no moment for it before the game is closed.
        Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.SettingsPopup, false);
        _game.WaitFor("SettingsPopup");
        Device.FollowLink($"velmora://gift?uid={link}");
        // The link has to outlive the restart: it was followed while the settings were open, and
        // its popup is due after the next login.
        _game.Seconds(1).RestartGame().WaitForLogin();
        _game.WaitFor("WelcomeBackPopup/Claim", 10).Seconds(1);
        Assert.Equal("A gift for you!", _game.Read("WelcomeBackPopup/Title"));
        var coins = Account.coins;
        _game.Tap("Claim").WaitForEnd("WelcomeBackPopup").Step();
        // The account must have exactly the coins of the reward on top before the capsule is even
        // opened.
        Assert.Equal(coins + GameManager.gameSettings!.reward_links[0].ureward.coins, Account.coins);
        _game.WaitFor("RewardPopup/Capsule").Seconds(1).Tap("RewardPopup/Capsule").WaitFor("Complete").Seconds(1).Tap("Complete").WaitForEnd("RewardPopup");

        // The link is used up. Following it again, also with a different uid in front of the right
        // one, must open neither the gift nor the notice that it is over.
        Device.FollowLink($"velmora://gift?uid={link}");
        Device.FollowLink($"velmora://gift?uid=a&uid={link}");
        _game.Seconds(4);
        Assert.False(_game.IsShown("WelcomeBackPopup") || _game.IsShown("RewardLinkExpiredPopup"));
        // A uid with escaped special characters that matches no reward is reported as over, and
        // Join then opens the news page.
        Device.FollowLink("velmora://gift?uid=%3Cb%3E'");
        _game.WaitFor("RewardLinkExpiredPopup/Join", 60).Seconds(1).Tap("Join");
        Assert.Equal("page:News", Device.OpenedLinks[^1]);
    }

    /// <returns>Who has sent the link.</returns>
    private ulong FollowLinkOf(PlayerClient friend)
    {
        // The friend has the web service make a short link under his own ticket, and the device
        // follows it. The friendship comes later, so callers must wait for it or for its greeting.
        var dbid = (ulong)friend.Properties["dbid"];
        using var web = new WebUser(Addresses, $"{dbid}", friend.Ticket);
        var code = _game.Meanwhile(() => web.Ask("smart-share.generateShortLink", """{"i":"","t":"Come!","d":"","f":""}""")).Data.GetString();
        Device.FollowLink($"{Addresses.IdentityUrl}smart-share?shl={code}");
        return dbid;
    }

    private void WaitForMoment()
    {
        var session = GameSessionTests.Session(_game);
        // Waits until the turns allow a popup away from the slot machine; one called for earlier
        // could meet a game that is still busy.
        _game.WaitUntil(() => session.turns.MayOpenPopup(isSlot: false), "the game free");
    }
}
