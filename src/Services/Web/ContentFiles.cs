/*
 * Serves game content over the web from one folder, which is read when the object is made. The
 * constructor fills the tables of pictures, icons and bundles, and publishes the bundle lists in
 * DocumentStore, whose version number becomes ListVersion. The routes added by Map look names up
 * in those tables, so a file added later isn't found until a new object is made. Without a folder
 * the tables stay empty, the lists name no bundles, and HasLocation says yes to every location.
 */
using System.IO.Compression;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Services;

/// <summary>Serves the settings document, the lists of bundles and the bundles themselves, by version.</summary>
internal sealed class ContentFiles
{
    /// <summary>The path below which the icons of the maker's games lie.</summary>
    public const string Icons = "/icons/";

    private const string EmptyList = """{"bundles":[]}""";

    /// <summary>
    /// The order counts: the constructor publishes the lists in it, and FindList takes a quality's
    /// index here as its place in the published array.
    /// </summary>
    private static readonly string[] Qualities = ["hd", "sd"];

    private readonly string? _folder;
    private readonly Dictionary<string, string> _pictures = [];
    private readonly Dictionary<string, string> _icons = [];
    private readonly DocumentStore _documents;
    /// <summary>
    /// Name is the version and the bundle's name with a slash between. A bundle "w1l2" of version 3
    /// has the key ("hd", "3/w1l2"), and HasLocation finds it by the ending "/w1l2".
    /// </summary>
    private readonly Dictionary<(string Quality, string Name), string> _bundles = [];

    public ContentFiles(string? folder, DocumentStore documents)
    {
        _folder = folder is null ? null : Path.Combine(folder, "bundles");
        _documents = documents;
        if (folder is not null && new DirectoryInfo(Path.Combine(folder, "web")) is { Exists: true } web)
        {
            foreach (var picture in web.EnumerateFiles("*.png", SearchOption.AllDirectories))
            {
                // The key is the rest of the address after "/content/", so the separators of
                // Windows paths have to become slashes.
                _pictures[Path.GetRelativePath(web.FullName, picture.FullName).Replace('\\', '/')] = picture.FullName;
            }
        }
        if (folder is not null && Directory.Exists(Path.Combine(folder, "icons")))
        {
            _icons = Directory.GetFiles(Path.Combine(folder, "icons"), "*.png").ToDictionary(file => Path.GetFileName(file), Path.GetFullPath);
        }

        // Both qualities are versioned together: a client knows one version number for its list.
        var lists = Qualities.Select(quality => ReadList(quality)).ToArray();
        // This comes after ReadList has run for both qualities. What is stored is an array of two
        // texts, each a whole JSON document in itself, which FindList unpacks again.
        ListVersion = documents.Publish(DocumentStore.Bundles, JsonSerializer.Serialize(lists));
    }

    public ushort ListVersion { get; }

    /// <summary>A location can be played when its bundle holds it: others may have only their music so far.</summary>
    public bool HasLocation(int world, int location) =>
        _folder is null
        || _bundles.Any(bundle => bundle.Key.Name.EndsWith($"/w{world}l{location}", StringComparison.Ordinal)
            && HasEntry(bundle.Value, $"templates/LocationAssets/LocationPrefabs/World{world}/"));

    public void Map(IEndpointRouteBuilder routes)
    {
        // The build and the platform must be in the address for it to match, but they don't change
        // the answer.
        routes.MapGet("/lists/{build:int}/{platform}/{quality}/{version:int}.json", (string quality, int version) =>
            Json(FindList(quality, version)));
        routes.MapGet("/content/settings/{version:int}.json", (int version) =>
            Json(_documents.Find(DocumentStore.Settings, version)));
        routes.MapGet(Icons + "{name}", (string name) =>
            _icons.TryGetValue(name, out var file) ? Results.File(file, "image/png") : Results.NotFound());
        // This pattern takes any depth of folders. The routes for settings and bundles are more
        // specific, so routing prefers them for addresses that fit both.
        routes.MapGet("/content/{**picture}", (string picture) =>
            _pictures.TryGetValue(picture, out var path) ? Results.File(path, "image/png") : Results.NotFound());
        routes.MapGet("/content/{build:int}/{platform}/{quality}/{version:int}/{name}", (string quality, int version, string name) =>
            FindBundle(quality, version, name) is { } path
                ? Results.File(path, "application/octet-stream")
                : Results.NotFound());
    }

    private static IResult Json(string? document) =>
        document is null ? Results.NotFound() : Results.Text(document, "application/json");

    private static bool HasEntry(string bundle, string folder)
    {
        using var zip = ZipFile.OpenRead(bundle);
        return zip.Entries.Any(entry => entry.FullName.StartsWith(folder, StringComparison.Ordinal));
    }

    /// <summary>
    /// Null, and so a 404, comes from a quality that isn't in Qualities, where the index is -1, as
    /// well as from a version that the store doesn't find.
    /// </summary>
    private string? FindList(string quality, int version)
    {
        var index = Array.IndexOf(Qualities, quality);
        return index >= 0 && _documents.Find(DocumentStore.Bundles, version) is { } lists
            ? JsonSerializer.Deserialize<string[]>(lists)![index]
            : null;
    }

    // Only what the list names is served, so no name can lead out of the folder.
    private string? FindBundle(string quality, int version, string name) =>
        _bundles.TryGetValue((quality, $"{version}/{name}"), out var path) && File.Exists(path) ? path : null;

    /// <summary>
    /// Returns the list's text as it stands in the file, and enters its bundles in _bundles on the
    /// way. It needs _folder to be set already. A list that is there but lacks "bundles", or a
    /// bundle's name or version, throws, and so the constructor fails.
    /// </summary>
    private string ReadList(string quality)
    {
        // "hd" has the plain name "bundles.json"; "sd" gives "bundles-sd.json".
        var file = quality == "hd" ? "bundles.json" : $"bundles-{quality}.json";
        if (_folder is null || !File.Exists(Path.Combine(_folder, file)))
        {
            return EmptyList;
        }

        var text = File.ReadAllText(Path.Combine(_folder, file));
        using var document = JsonDocument.Parse(text);
        foreach (var bundle in document.RootElement.GetProperty("bundles").EnumerateArray())
        {
            var name = bundle.GetProperty("name").GetString()!;
            var version = bundle.GetProperty("version").GetInt32();
            // The version is only in the key, not in the path: the file lies at quality/name below
            // the bundles folder. A later entry with the same version and name replaces the
            // earlier one.
            _bundles[(quality, $"{version}/{name}")] = Path.GetFullPath(Path.Combine(_folder, quality, name));
        }

        return text;
    }
}
