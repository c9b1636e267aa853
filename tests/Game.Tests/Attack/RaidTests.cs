/*
 * Plays one long raid story on a single player: a full raid, three raids cut off at different
 * moments, a plain spin, and a raid during which the program is killed. WaitForBags waits until
 * the bags can be chosen from and Bags collects them from the raid view. The balance checks after
 * each stage build on the coins left by the stage before, so the order matters.
 */
using System.Globalization;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>Raids from the reels to the pay-out, on the real rules.</summary>
public sealed class RaidTests
{
    [Fact]
    public void Raids_pay_what_the_chosen_bag_shows_even_when_the_line_is_cut()
    {
        using var player = SlotPlayer.Dealt(ESlot.loot);
        var game = player.Game;
        // Read before the spin, because the raid is played against the target that the machine
        // already shows.
        var target = player.Account.timeLord!;
        Assert.Equal(target.user_info.name, game.Read("RaidTarget/Name"));
        // The shown number may carry thousands separators, which NumberStyles.Number accepts.
        var promised = long.Parse(game.Read("RaidTarget/Loot"), NumberStyles.Number, CultureInfo.InvariantCulture);
        var before = player.Account.coins;
        game.Tap("SpinButton");
        WaitForBags(player);
        Assert.Equal(target.user_info.name, game.Read("RaidWindow/Name"));
        Assert.Equal([0, 1, 2, 3, 4], Bags(player).Select(bag => bag.id).Order());

        // The second tap comes too late.
        var chosen = Bags(player)[1];
        chosen.ClickAction();
        Bags(player)[2].ClickAction();
        game.WaitFor("Collect").Seconds(1);
        // The promise is the best bag, not the chosen one; the big reward popup below appears just
        // when the two amounts are equal.
        Assert.Equal(promised, Bags(player).Max(bag => bag.coinsAmount));
        Assert.True(chosen.IsTakedReward);
        Assert.Equal(chosen.coinsAmount == promised, game.IsShown("RaidBigRewardPopup"));
        Assert.Equal(MultipliedText.Format(chosen.coinsAmount), game.Read("Stolen/Amount"));
        player.WaitForMachine();
        Assert.Equal(before + (ulong)chosen.coinsAmount, player.Account.coins);
        player.CheckBalances();

        // On the way there, before the choice, and with the choice on its way to the server.
        foreach (var (hasBags, isChosen) in new[] { (false, false), (true, false), (true, true) })
        {
            game.Tap("SpinButton").WaitUntil(() => player.Session.windowsManager!.currentState == WindowsManager.States.Raid, "on the way to a raid");
            game.Seconds(1);
            if (hasBags)
            {
                WaitForBags(player);
            }

            if (isChosen)
            {
                game.Tap("Touch");
            }

            player.CutConnection();
            player.CheckBalances();
            // After a cut the raid slots have to be back on the reels, or the next spin would miss
            // them.
            Assert.All(player.Machine.Reels, reel => Assert.True(reel.RaidSlot!.ActiveSelf));
        }

        player.Spin();
        player.CheckBalances();

        // The program ends among the bags: the next start finds the raid paid.
        before = player.Account.coins;
        game.Tap("SpinButton");
        WaitForBags(player);
        // Killed without a choice of bag, so the raid has to be settled by the restart.
        game.KillGame().StartGame();
        player.CheckBalances();
        Assert.True(player.Account.coins > before);
    }

    /// <summary>
    /// An empty list does not match the pattern, so the wait also covers bags that have not been
    /// created yet.
    /// </summary>
    private static void WaitForBags(SlotPlayer player) =>
        player.Game.WaitUntil(() => Bags(player) is [{ Enabled: true }, ..], "the bags may be chosen from");

    private static List<RaidInteract> Bags(SlotPlayer player) => player.Session.windowsManager!.raidView!.Object.GetAllInChildren<RaidInteract>();
}
