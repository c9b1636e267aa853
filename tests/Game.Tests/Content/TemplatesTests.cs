/*
 * Opens the built-in pack and each bundle of the packed HD folder on one stage, then lets every
 * distinct template except the excluded one check itself against that stage and expects no
 * findings.
 */
using Velmora.Engine;

namespace Velmora.Game.Tests.Content;

public class TemplatesTests
{
    /// <summary>Its behaviour belongs to the program, not to the game.</summary>
    private const string OfTheProgram = "Demo";

    [Fact]
    public void Every_template_names_only_what_exists()
    {
        using var stage = new Stage();
        var folder = PackedContent.Folder();
        stage.Assets.Add(AssetPack.Open("builtin", Path.Combine(folder, "builtin.pack")));
        foreach (var bundle in Directory.GetFiles(Path.Combine(folder, "bundles", "hd")))
        {
            stage.Assets.Add(AssetPack.Open(Path.GetFileName(bundle), bundle));
        }

        BehaviourTypes.AddFrom(typeof(GameProgram).Assembly);
        var names = stage.Assets.Packs.SelectMany(p => p.TemplateNames).Where(n => n != OfTheProgram).Distinct().ToArray();
        // Without this, a folder without templates would let the last assertion pass on nothing.
        Assert.NotEmpty(names);
        Assert.Empty(names.SelectMany(n => stage.Assets.FindTemplate(n)!.Check(stage)));
    }
}
