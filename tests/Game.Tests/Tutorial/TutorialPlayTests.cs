using Velmora.Tests;

namespace Velmora.Game.Tests;

public sealed class TutorialPlayTests
{
    [Fact]
    public void A_newcomer_spins_at_once_and_builds_his_first_house()
    {
        using var game = GameDriver.Start(new DriverOptions { WithTutorials = true });
        var start = game.Clock.GetUtcNow();
        game.WaitForLogin().FollowTutorial(until: () => GameManager.account!.analytics_spin_counter > 0);
        Assert.InRange((game.Clock.GetUtcNow() - start).TotalSeconds, 0, 20);
        game.FollowTutorial(until: () => GameManager.account!.buildings[0].level > 0);
        Assert.InRange((game.Clock.GetUtcNow() - start).TotalSeconds, 0, 120);
    }
}
