/*
 * Drives a whole game through its menu window once the slot machine is open and input is free. One
 * test visits the popup entries in a single session, so whatever one leaves open would stand in
 * the way of the next; the other compares the notification controller's entries with the badges on
 * display.
 */
using Velmora.Tests;

namespace Velmora.Game.Tests;

public sealed class MenuTests
{
    [Fact]
    public void Every_entry_that_opens_a_popup_answers_and_lets_the_player_go()
    {
        using var game = GameDriver.Start().WaitForLogin();
        var session = game.Core.Tasks.OfType<GameManager>().Single();
        game.WaitUntil(() => session.windowsManager!.slotsWindow!.IsOpen && !session.IsBlockInput, "the slot machine before the player");
        foreach (var entry in new[] { "News", "Leaderboard", "VillageShop", "Settings" })
        {
            game.Tap("MenuButton").Seconds(0.5).Tap($"MenuWindow/{entry}");
            game.WaitUntil(session.uiManager!.IsPopupOpened, $"{entry} answered", 5);
            game.Seconds(0.5).Tap("CloseButton");
            // Both must be gone: the next round taps MenuButton again and looks for its entry in a
            // freshly opened window.
            game.WaitUntil(() => !session.uiManager.IsPopupOpened() && !game.IsShown("MenuWindow"), $"{entry} closed", 5);
        }

        game.Tap("MenuButton").Seconds(0.5);
        Assert.False(game.IsShown("MenuWindow/VideoIcon"), "a way back is offered to who has left no island behind");
        game.Tap("MenuWindow/Connect").WaitFor("EmailOrFBConnection", 5);
    }

    [Fact]
    public void What_the_menu_button_counts_the_menu_shows()
    {
        using var game = GameDriver.Start().WaitForLogin();
        var session = game.Core.Tasks.OfType<GameManager>().Single();
        game.WaitUntil(() => session.windowsManager!.slotsWindow!.IsOpen && !session.IsBlockInput, "the slot machine before the player");
        var badges = session.hudManager!.notificationController!;
        foreach (var type in Enum.GetValues<NotificationType>())
        {
            badges.AddNotification(type);
        }

        game.Tap("MenuButton").WaitFor("MenuWindow").Seconds(0.5);
        var shown = game.Find("MenuWindow")!.GetAllInChildren<Notification>(includeInactive: false);
        // Sorting makes the two orders comparable. Badges at zero are left out, and a type shown
        // twice or lacking its badge makes the sequences differ.
        Assert.Equal(badges.notifications.Keys.Order(), shown.Where(badge => badge._messagesCount > 0).Select(badge => badge.type).Order());
    }
}
