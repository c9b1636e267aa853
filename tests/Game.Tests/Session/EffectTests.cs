using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests;

public class EffectTests
{
    [Fact]
    public void The_button_of_an_offer_glints_now_and_then()
    {
        using var game = GameSessionTests.Open();
        GameSessionTests.Session(game).uiManager!.ShowSpecialOffer(GameManager.gameSettings!.GetCurrentOffer()!, autoOpen: false);
        game.WaitFor("Buy");
        var button = game.Find("Buy")!;
        game.WaitUntil(() => button.Find("Glint") is { IsActive: true, LocalScale.X: > 0.5f }, "a glint", 6);
    }
}
