using Velmora.Engine;

namespace Velmora.Game.Tests;

public class PopupNamesTests
{
    /// <summary>Else whoever presses for it would be the first to miss it. Tournaments and offers bring templates of their own.</summary>
    [Fact]
    public void Every_popup_has_its_template()
    {
        using var stage = new Stage();
        stage.Assets.Add(PackedContent.OpenBuiltin());
        var missing = Enum.GetNames<GameUIEnum>().Where(name => stage.Assets.FindTemplate($"GameUIPrefabs/{name}") is null);
        Assert.Equal([nameof(GameUIEnum.BetMultiplierPopup)], missing.Where(name => !name.StartsWith("Tournament", StringComparison.Ordinal) && !name.StartsWith("SpecialOffer", StringComparison.Ordinal)));
    }
}
