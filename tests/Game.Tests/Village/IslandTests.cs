/*
 * Compares the design of the worlds with the packed content, without starting a game. It first
 * collects the bundles that hold an island, then walks through each world and location, takes the
 * matching bundle out and notes what is missing. What is left over belongs to no world. The faults
 * are gathered and reported together, so one run shows them all.
 */
using System.Numerics;
using Velmora.Engine;
using Velmora.Services;

namespace Velmora.Game.Tests;

public sealed class IslandTests
{
    /// <summary>An island that lacks one of its parts, or a world that is not told of it, would go unnoticed until somebody got there.</summary>
    [Fact]
    public void Every_island_has_all_that_makes_it_one()
    {
        using var stage = new Stage { ScreenSize = new Vector2(1080, 1920) };
        stage.Assets.Add(PackedContent.OpenBuiltin());
        var islands = new Dictionary<string, AssetPack>();
        foreach (var bundle in PackedContent.OpenBundles("hd"))
        {
            stage.Assets.Add(bundle);
            // Only bundles with a location template count as islands. The others are still added
            // to the stage, since maps, puzzle pictures and texts are looked up there.
            if (bundle.TemplateNames.Any(name => name.StartsWith("LocationAssets/LocationPrefabs/", StringComparison.Ordinal)))
            {
                islands.Add(bundle.Name, bundle);
            }
        }

        var faults = new List<string>();
        // A fixed date keeps the result from depending on the day of the run.
        var worlds = GameDesign.Create(DateTimeOffset.UnixEpoch).worlds;
        for (var world = 0; world < worlds.Count; world++)
        {
            var count = worlds[world].location.Count;
            Check($"World {world} of {count} islands", "a map: there are some for 10 and for 13", stage.Assets.FindTemplate($"map/World{count}") is not null);
            Check($"World {world} of {count} islands", "a picture for its puzzle", stage.Assets.FindSprite($"puzzles/w{world}") is not null);
            for (var location = 0; location < count; location++)
            {
                // Bundles count from 0 and texts from 1: w0l0 goes with W1L1.Name.
                var (island, name) = ($"w{world}l{location}", $"W{world + 1}L{location + 1}.Name");
                // Remove tells whether the bundle was there, hands it over for the music check and
                // leaves only unclaimed ones behind. If it is missing, bundle is null and the
                // music is reported as lacking too.
                Check(island, $"a location.xml in content/bundles/{island}", islands.Remove(island, out var bundle));
                Check(island, $"music, L_C_soundtrack_meta_w{world}_l{location}.json", bundle?.HasSound($"LocationAudio/World_{world}/L_C_soundtrack_meta_w{world}_l{location}") == true);
                Check(island, $"a name, {name}, in English and Russian", stage.Texts.Has(name, "UI", "EN") && stage.Texts.Has(name, "UI", "RU"));
            }
        }

        faults.AddRange(islands.Keys.Select(island => $"{island} belongs to no world: GameDesign.Worlds.cs says how many islands each has"));
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Check(string what, string part, bool isThere)
        {
            if (!isThere)
            {
                faults.Add($"{what} lacks {part}");
            }
        }
    }
}
