using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>Attacks from the reels to the pay-out, on the real rules.</summary>
public sealed class AttackTests
{
    [Fact]
    public void Attacks_end_at_the_machine_with_every_coin_even_when_the_line_is_cut()
    {
        using var player = SlotPlayer.Dealt(ESlot.attack);
        var before = player.Account.coins;
        player.Spin();
        player.CheckBalances();
        Assert.True(player.Account.coins > before);

        // In the other player's village, and with the strike on its way.
        foreach (var isStruck in new[] { false, true })
        {
            player.Game.Tap("SpinButton");
            player.WaitUntil(() => View(player).CanAttack, "the target's village");
            if (isStruck)
            {
                player.Game.Tap("Crosshair");
            }

            player.CutConnection();
            player.CheckBalances();
        }

        player.Spin();
        player.CheckBalances();
    }

    private static AttackView View(SlotPlayer player) => player.Session.windowsManager!.attakView!;
}
