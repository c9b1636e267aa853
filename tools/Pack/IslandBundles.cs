using System.Text;
using System.Text.Json.Nodes;
using Velmora.Pack.Parts;

namespace Velmora.Pack;

/// <summary>The client fetches only bundles that it knows. Those of the islands follow from the folders that are there.</summary>
internal static class IslandBundles
{
    /// <summary>The table to which they are added.</summary>
    public const string Table = "BundleNamesSO";

    /// <summary>The first island's; what the game needs to open comes before.</summary>
    private const int FirstPriority = 100;

    public static string[] In(string bundles) => [.. Location.FoldersIn(bundles).Select(folder => Path.GetFileName(folder))];

    public static byte[] AddTo(byte[] table, string bundles)
    {
        var lists = JsonNode.Parse(table)!;
        var islands = In(bundles);
        foreach (var (list, suffix) in new[] { ("HDbundlesList", ""), ("SDbundlesList", "sd") })
        {
            for (var i = 0; i < islands.Length; i++)
            {
                lists[list]!.AsArray().Add(new JsonObject { ["bundleName"] = islands[i] + suffix, ["priority"] = FirstPriority + i, ["isStatic"] = false });
            }
        }

        return Encoding.UTF8.GetBytes(lists.ToJsonString());
    }
}
