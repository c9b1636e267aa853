/*
 * Drives the game from a fresh start to login under differing conditions: consent still to be
 * given, a threaded server client, little memory. GameDriver steps the game until a condition
 * holds, and the conditions are set after Start but before the login that depends on them.
 */
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>From the first frame to the logged-in game, against the real services.</summary>
public sealed class StartUpTests
{
    [Fact]
    public void A_new_player_gives_consent_once_and_reaches_the_game()
    {
        using var game = GameDriver.Start(new DriverOptions { HasConsent = false });
        game.Tap("PrivacyPolicyPopup/Accept").WaitUntil(() => game.Core.IsLogedInToGameServer(), "logged in");
        var player = GameManager.account!.dbid;

        game.RestartGame().WaitUntil(() => game.Core.IsLogedInToGameServer(), "logged in again");

        Assert.Equal(player, GameManager.account!.dbid);
        // One launch for each start, so two in all. The restart is not asked to accept the policy
        // again, or it would never log in.
        Assert.Equal(2ul, GameManager.account.launch_counter);
    }

    [Fact]
    public void The_large_loading_bar_never_covers_the_menu()
    {
        using var game = GameDriver.Start();
        game.WaitFor("LoadingBar/Slider");
        Assert.False(game.IsShown("FetchBar/Slider"));

        game.WaitForLogin().WaitForEnd("LoadingBar/Slider");
        // After login the same kind of progress must appear in FetchBar, leaving LoadingBar
        // hidden.
        Messages.Send(MsgName.SHOW_PROGRESS_BAR, true);
        game.Step(2);
        Assert.Equal((false, true), (game.IsShown("LoadingBar/Slider"), game.IsShown("FetchBar/Slider")));
    }

    [Fact]
    public void The_game_server_client_may_have_a_thread_of_its_own()
    {
        using var game = GameDriver.Start();
        game.Core.gs.isMultiThreads = true;
        game.Core.gs.threadUpdateHZ = 1000;
        game.WaitForLogin();
    }

    [Theory]
    [InlineData(2252, "bank")]
    [InlineData(2251, "banksd")]
    public void Small_devices_play_with_smaller_pictures(int megabytes, string bundle)
    {
        using var game = GameDriver.Start();
        // Set before the login, since the bundle is chosen on the way there. The limit lies
        // between the two cases: 2252 megabytes still get "bank", 2251 get "banksd".
        game.Stage.Device.Facts.MemoryMegabytes = megabytes;
        game.WaitForLogin();

        var resources = game.Core.resourceManager;
        Assert.True(resources.IsBundleCached(bundle));
        Assert.NotNull(resources.PacksData);
        Assert.NotNull(resources.AtlasesData);
        Assert.NotNull(resources.TournamentsData);
        Assert.NotNull(game.Stage.Assets.FindSprite("W1L1_icons_active"));
        Assert.NotNull(resources.GetLanguageFile("EN/Notifications"));
    }
}
