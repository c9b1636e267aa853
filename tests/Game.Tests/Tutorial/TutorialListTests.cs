/*
 * Checks the tutorial files of the built-in pack without playing them. The first test reads a file
 * for each name in FUETypes and collects what is wrong, so that one run reports it all; the second
 * compares files, names and bits; the third shows that reading itself refuses a misspelt step.
 */
using System.Numerics;
using System.Text.Json;
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

public class TutorialListTests
{
    private const string Folder = "tables/FUE/";

    /// <summary>A wrong step, tag, text or character in any tutorial fails here, not at a player's.</summary>
    [Fact]
    public void Every_tutorial_names_only_what_exists()
    {
        BehaviourTypes.AddFrom(typeof(Core).Assembly);
        using var stage = new Stage { ScreenSize = new Vector2(1080, 1920) };
        var pack = PackedContent.OpenBuiltin();
        stage.Assets.Add(pack);
        // Each template is built once, switched off, to gather the tags in it. The set does not
        // keep where a tag was found, so a step passes if any template has its tag.
        var tags = pack.TemplateNames
            .SelectMany(name => pack.Template(name)!.Instantiate(stage.Root, made => made.SetActive(false)).GetAllInChildren<TutorialElement>())
            .Select(element => element.FUETag).ToHashSet();
        var characters = BundleAssets.Find<List<FUECharacterParameters>>(pack, "FUECharacters")!;
        var problems = new List<string>();
        foreach (var file in Enum.GetNames<FUETypes>())
        {
            // A missing file is read as an empty tutorial, which the count of steps then reports
            // by name.
            var tutorial = BundleAssets.Read<FUEObject>(pack.Text($"{Folder}{file}.json") ?? "{}");
            Check(file, "it has 1 to 255 steps", tutorial.action.Count is >= 1 and <= 255);
            // Equal is allowed: with two checkpoints 2 passes and 3 does not.
            Check(file, "the checkpoint to begin at exists", tutorial.NotTriggeredStartStageNumber <= tutorial.CheckpointStageList.Count);
            for (var i = 0; i < tutorial.action.Count; i++)
            {
                var step = tutorial.action[i];
                var at = $"{file}, step {i}, {step.GetType().Name}";
                if (step is ShowFUECharacterNode line)
                {
                    Check(at, $"text {line.MessageText}", stage.Texts.Has(line.MessageText, "FUE", "EN") && stage.Texts.Has(line.MessageText, "FUE", "RU"));
                    Check(at, $"character {line.ID}", line.ID >= 0 && line.ID < characters.Count);
                }

                // Looked up by reflection, so a new kind of step with a FUETag is covered without
                // a change here. Null is passed over, an empty tag is reported.
                if (step.GetType().GetProperty("FUETag")?.GetValue(step) is string tag)
                {
                    Check(at, $"tag {tag}", tag.Length > 0 && tags.Contains(tag));
                }
            }
        }

        Assert.True(problems.Count == 0, string.Join('\n', problems));

        void Check(string at, string what, bool holds)
        {
            if (!holds)
            {
                problems.Add($"{at}: {what}");
            }
        }
    }

    /// <summary>A tutorial has a list and a bit of its own, which nothing else sets.</summary>
    [Fact]
    public void Every_tutorial_has_its_place()
    {
        Assert.Equal(Enum.GetNames<FUETypes>().Order(), PackedContent.OpenBuiltin().Entries(Folder).Select(entry => Path.GetFileNameWithoutExtension(entry)).Order());
        // A power of two has exactly one bit: 4 passes, 0 and 6 fail.
        Assert.All(Enum.GetValues<FUETypes>(), type => Assert.True(int.IsPow2((int)type.Mask())));
        // Goes by name, so two names for one number show up as a duplicate.
        Assert.Distinct(Enum.GetNames<fue_complete_masks>().Select(name => (int)Enum.Parse<fue_complete_masks>(name)));
        Assert.Distinct(Enum.GetNames<FUETypes>().Select(name => (int)Enum.Parse<FUETypes>(name)));
    }

    [Theory]
    [InlineData("""{ "is": "Dance" }""")]
    [InlineData("""{ "is": "Pause", "Duraton": 3 }""")]
    [InlineData("""{ "is": "AddPointerToWindow", "WindowType": "Cellar" }""")]
    public void A_slip_in_a_step_is_found(string step) =>
        Assert.Throws<JsonException>(() => BundleAssets.Read<FUEObject>($$"""{ "ID": "Base", "action": [{{step}}] }"""));
}
