/*
 * Plays through the settings popup and some smaller ones in a running game that each test starts
 * anew. Open asks for a popup by message and waits for it; from there the tests tap by object path
 * and check the outcome on the simulated device, in its preferences, links, clipboard and
 * notifications, or in local storage. The constructor holds every test back until the session
 * takes input.
 */
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>The settings and the small popups, tapped as a player taps them.</summary>
public sealed class SettingsTests : IDisposable
{
    private readonly GameDriver _game = GameDriver.Start();

    /// <summary>
    /// The GameManager task may not exist yet and its HUD may still be null; the pattern treats
    /// both as not ready instead of failing.
    /// </summary>
    public SettingsTests() => _game.WaitUntil(
        () => _game.Core.Tasks.OfType<GameManager>().FirstOrDefault()?.hudManager is { isBlockInput: false }, "the session is open");

    private Device Device => _game.Stage.Device;

    [Fact]
    public void Switches_keep_what_the_player_chose()
    {
        Open(GameUIEnum.SettingsPopup);
        _game.Tap("Sound").Tap("General").Tap("SettingsPopup/CloseButton").WaitForEnd("SettingsPopup").Seconds(1);
        var storage = _game.Core.localStorage!;
        // Two switches were tapped and two left alone, so a switch that moved its neighbour would
        // show here. General notifications go off while the setting for attacks stays on.
        Assert.Equal((false, true, false, true), (storage.isSoundsOn, storage.isMusicOn, storage.isGeneralNotificationOn, storage.isAttakNotificationOn));
        Assert.False(Device.Notifications.Enabled);
        // Taken while sounds are off: reopening the popup must not add to it, and it may grow
        // again once the Sound switch is back on.
        var heard = _game.Stage.Sound.Played.Count;
        Open(GameUIEnum.SettingsPopup);
        Assert.Equal(heard, _game.Stage.Sound.Played.Count);
        Assert.False(_game.Find("SettingsPopup/Sound")!.Get<SettingsSwitchButton>()!.IsON);
        _game.Tap("Sound").Tap("Music");
        Assert.True(_game.Stage.Sound.Played.Count > heard);
        Assert.False(storage.isMusicOn);
    }

    [Fact]
    public void Another_language_changes_what_is_on_the_screen_at_once()
    {
        Open(GameUIEnum.SettingsPopup);
        _game.Tap("LanguageButton").WaitFor("LanguagePopup").Seconds(1);
        _game.Tap("LanguagePopup/Languages/LanguageButton").Seconds(1);
        Assert.Equal("RU", _game.Stage.Texts.Language);
        Assert.False(_game.IsShown("LanguagePopup"));
        // The popup was open before the language changed, so its texts must be replaced in place,
        // without reopening.
        Assert.Equal("РУССКИЙ", _game.Read("SettingsPopup/LanguageButton"));
        Assert.Equal("Настройки", _game.Read("SettingsPopup/Title"));
        Assert.Equal("RU", Device.Preferences.GetString("Language", ""));
    }

    [Fact]
    public void The_players_id_is_copied_and_the_notice_fades()
    {
        Open(GameUIEnum.SettingsPopup);
        _game.Tap("CopyId");
        var id = GameManager.account!.dbid.ToString(System.Globalization.CultureInfo.InvariantCulture);
        Assert.Equal(id, Device.Clipboard.Text);
        Assert.Contains(id, _game.Read("CopiedText"), StringComparison.Ordinal);
        _game.Seconds(3);
        // A second tap during the notice's life must start it afresh: it is back at full alpha at
        // once, and gone 4.5 seconds after this tap.
        _game.Tap("CopyId");
        Assert.Equal(1, _game.Find("Copied")!.Get<CanvasGroup>()!.Alpha);
        _game.Seconds(4.5);
        Assert.False(_game.IsShown("Copied"));
    }

    [Fact]
    public void What_there_is_to_read_opens()
    {
        (string Tab, string Button, string Page)[] buttons =
        [
            ("Tab2", "Facebook/Visit", "News"), ("Tab2", "Youtube/Visit", "Tips"), ("Tab2", "Instagram/Visit", "Tales"), ("Tab2", "Twitter/Visit", "Crew"),
            ("Tab3", "Game1/Play", "Games"), ("Tab1", "Privacy", "Privacy"), ("Tab1", "SettingsPopup/Tutorial", "HowToPlay"), ("Tab1", "Help", "Help"),
        ];
        Open(GameUIEnum.SettingsPopup);
        foreach (var (tab, button, page) in buttons)
        {
            _game.Tap(tab).Tap(button).Seconds(0.5);
            // Links pile up over the whole loop, so the last one belongs to the button just
            // tapped. The count after the loop shows that no tap opened two.
            Assert.Equal("page:" + page, Device.OpenedLinks[^1]);
            // A page needs its first text in every language, or some players would open an empty
            // one.
            Assert.All(_game.Stage.Texts.Languages, language => Assert.True(_game.Stage.Texts.Has(page + ".1.Text", "Reading", language)));
        }

        Assert.Equal(buttons.Length, Device.OpenedLinks.Count);
    }

    /// <summary>A page of the game's own is no place for ratings.</summary>
    [Theory]
    [InlineData("page:Release", false)]
    [InlineData("https://example.org/velmora", true)]
    public void Who_can_be_rated_shows_the_button(string address, bool isShown)
    {
        _game.Core.gs.updatePlayMarketURL = address;
        Open(GameUIEnum.SettingsPopup);
        // The button and IsWanted have to agree: both false for the page address, both true for
        // the web address.
        Assert.Equal((isShown, isShown), (_game.IsShown("SettingsPopup/Rate"), RateUsPopup.IsWanted));
    }

    /// <summary>
    /// Rate stores 1 and opens a link, NoThanks stores 1 without a link, and Later leaves the
    /// stored value at 0, so the question may come again.
    /// </summary>
    [Theory]
    [InlineData("Rate", 1, 1)]
    [InlineData("NoThanks", 1, 0)]
    [InlineData("Later", 0, 0)]
    public void Only_later_lets_the_game_ask_again(string button, int rated, int links)
    {
        Open(GameUIEnum.RateTheGamePopup);
        _game.Seconds(1).Tap("RateTheGamePopup/" + button).Seconds(1);
        Assert.False(_game.IsShown("RateTheGamePopup"));
        Assert.Equal((rated, links), (Device.Preferences.GetInt(RateUsPopup.RatedKey), Device.OpenedLinks.Count));
    }

    [Fact]
    public void A_tap_on_the_crown_explains_it()
    {
        _game.Tap("Stars").WaitFor("CrownsInfoPopup").Seconds(1);
        _game.Tap("CrownsInfoPopup/Close").Seconds(1);
        Assert.False(_game.IsShown("CrownsInfoPopup"));
        Assert.False(_game.Core.Tasks.OfType<GameManager>().First().IsBlockInput);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The enum name doubles as the object name to wait for. The extra second lets the popup settle
    /// before the caller taps.
    /// </summary>
    private void Open(GameUIEnum popup)
    {
        Messages.Send(MsgName.OPEN_GAME_POPUP, popup, false);
        _game.WaitFor(popup.ToString()).Seconds(1);
    }
}
