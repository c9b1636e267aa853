using System.Numerics;
using Velmora.Engine;

namespace Velmora.Game.Tests;

public class TemplateTests
{
    /// <summary>A wrong field, picture, text or template name in any screen fails here, not at a player's.</summary>
    [Fact]
    public void Every_template_names_only_what_exists()
    {
        BehaviourTypes.AddFrom(typeof(Core).Assembly);
        using var stage = new Stage { ScreenSize = new Vector2(1080, 1920) };
        stage.Assets.Add(PackedContent.OpenBuiltin());
        foreach (var bundle in PackedContent.OpenBundles("hd"))
        {
            stage.Assets.Add(bundle);
        }

        var problems =
            from pack in stage.Assets.Packs
            from name in pack.TemplateNames
            from problem in pack.Template(name)!.Check(stage)
            select $"{pack.Name}: {problem}";
        var found = string.Join("\n", problems);
        Assert.True(found.Length == 0, found);
    }
}
