/*
 * Checks against a running game when the free spins button lights up, and how the word for a
 * counted good follows its number.
 */
using Velmora.Engine;

namespace Velmora.Game.Tests;

public sealed class FreeSpinsCallTests
{
    [Fact]
    public void Only_a_player_without_spins_is_called_and_only_to_what_is_free()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        // One light stands for a video, so videos must be known before two lights can be expected.
        game.WaitUntil(() => game.Core.ADSController.canShowAdsElements, "videos known");
        player.Account.fueComplete(Account.GiftOutOfSpins);
        player.WithSpins(10).Game.Seconds(2);
        Assert.Equal(0, Lights());

        player.WithSpins(0).Game.WaitFor("SpinsForVideo").Seconds(2);
        Assert.Equal(2, Lights());
        Assert.True(game.IsShown("DailyBonus/Free"));

        // Today's card is taken.
        var today = player.Account.getServerDay();
        // With BonusDay at the server's today the daily card counts as taken, and two lights fall
        // to one.
        player.Rewrite(state => state["Daily"]!["BonusDay"] = today);
        player.WithSpins(0).Game.WaitFor("SpinsForVideo").Seconds(2);
        Assert.Equal(1, Lights());
        Assert.False(game.IsShown("DailyBonus/Free"));

        player.WithSpins(10).Game.Seconds(2);
        Assert.Equal(0, Lights());

        int Lights() => game.Find("FreeSpins")!.Children.Count(light => light.ActiveSelf);
    }

    /// <summary>
    /// In Russian the last two digits decide: 21 takes the form of 1, but 12 that of 5 and not that
    /// of 3.
    /// </summary>
    [Theory]
    [InlineData("EN", "SPIN", "SPINS", "SPINS", "SPINS", "SPINS")]
    [InlineData("RU", "СПИН", "СПИНА", "СПИНОВ", "СПИНОВ", "СПИН")]
    public void Goods_are_counted_as_people_speak(string language, params string[] forms)
    {
        using var player = new SlotPlayer();
        var texts = player.Game.Stage.Texts;
        texts.Language = language;
        Assert.Equal(forms, new long[] { 1, 3, 5, 12, 21 }.Select(count => texts.Counted("Common.Spin", count)));
    }
}
