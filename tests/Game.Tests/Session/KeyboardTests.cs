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
        Assert.True(_game.IsShown("SettingsPopup"));
        Escape().WaitForEnd("SettingsPopup", 2);
        Assert.False(_game.IsShown("SpinButton"));
        Escape().WaitFor("SpinButton", 2);

        var spins = GameManager.account!.spins;
        _game.Stage.Input.Press(ShortcutKey.Main);
        _game.Stage.Input.Release(ShortcutKey.Main);
        _game.WaitUntil(() => GameManager.account!.spins < spins, "a spin spent", 5);
    }

    private GameDriver Escape()
    {
        _game.Stage.PressBack();
        return _game.Seconds(0.5);
    }
}
