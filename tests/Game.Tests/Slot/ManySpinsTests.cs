namespace Velmora.Game.Tests;

/// <summary>Nothing gets lost or doubled between the server, the account and the screen, however long the player spins.</summary>
public sealed class ManySpinsTests
{
    [Fact]
    public void All_balances_agree_after_many_spins_and_cut_connections()
    {
        using var player = new SlotPlayer();
        player.Play(spins: 60, cutEvery: 20, seed: 5);
        player.CheckBalances();
    }
}
