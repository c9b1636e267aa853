/*
 * Plays with keys in place of the cross: Escape goes through Stage.PressBack, and the main
 * shortcut spins the machine. The first test goes three screens deep and comes back one at a time;
 * the second opens each sample popup and presses Escape until none is left. The game is started
 * directly, so each test waits for the login itself.
 */
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>A player at a keyboard.</summary>
public sealed class KeyboardTests : IDisposable
{
    private readonly GameDriver _game = GameDriver.Start();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Escape_leads_out_of_each_screen_to_the_machine_and_space_spins_it()
    {
        _game.WaitForLogin().WaitFor("SpinButton").Seconds(1);
        _game.Tap("FRIENDS").Seconds(0.5).Tap("MenuButton").WaitFor("MenuWindow").Seconds(0.5).Tap("MenuWindow/Settings").WaitFor("SettingsPopup").Seconds(1);
        _game.Tap("LanguageButton").WaitFor("LanguagePopup").Seconds(1);

        Escape().WaitForEnd("LanguagePopup", 2);
        // One press may close only the topmost popup, and the settings below it must remain.
        Assert.True(_game.IsShown("SettingsPopup"));
        Escape().WaitForEnd("SettingsPopup", 2);
        Assert.False(_game.IsShown("SpinButton"));
        Escape().WaitFor("SpinButton", 2);

        var spins = GameManager.account!.spins;
        // Pressed and released with no step between, so even the shortest touch of the key must
        // count.
        _game.Stage.Input.Press(ShortcutKey.Main);
        _game.Stage.Input.Release(ShortcutKey.Main);
        _game.WaitUntil(() => GameManager.account!.spins < spins, "a spin spent", 5);
    }

    /// <summary>Also out of those without a cross, whose only way on is to take what they show.</summary>
    [Fact]
    public void Escape_leads_out_of_every_popup()
    {
        const int MostPresses = 20;
        _game.WaitForLogin().WaitFor("SpinButton").Seconds(1);
        var session = _game.Core.Tasks.OfType<GameManager>().Single();
        List<GameUIEnum> stuck = [];
        foreach (var popup in SamplePopups.All(_game.Stage))
        {
            SamplePopups.Open(session, popup);
            _game.Seconds(1);
            // Some popups need several presses. The limit ends the wait for one that never closes,
            // after 20 rounds of one second each.
            for (var left = MostPresses; session.uiManager!.IsPopupOpened() && left > 0; left--)
            {
                Escape().Seconds(0.5);
            }

            if (session.uiManager!.IsPopupOpened())
            {
                stuck.Add(popup);
                // Cleared by force, so that a stuck popup is not counted against the next one.
                session.uiManager.DestroyAllPopups();
            }
        }

        Assert.Empty(stuck);
    }

    private GameDriver Escape()
    {
        _game.Stage.PressBack();
        // Half a second lets the closing begin before the caller looks or presses again.
        return _game.Seconds(0.5);
    }
}
