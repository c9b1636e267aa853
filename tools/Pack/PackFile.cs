/*
 * Draws, makes and checks what one source folder holds and writes it to a stream as a zip archive.
 * Build first draws the puppets and pictures in parallel and packs them into an atlas, then opens
 * the archive and adds the entries one after another. Files gives each list in a fixed order and
 * Add gives each entry a fixed time, so that the archive does not depend on when or where it was
 * packed. Sources that cannot be parsed or rendered end as a ContentException that names the file.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Xml;
using System.Xml.Linq;
using Velmora.Pack.Art;
using Velmora.Pack.Letters;
using Velmora.Pack.Parts;
using Velmora.Synth;

namespace Velmora.Pack;

/// <summary>Builds one pack or bundle from its source folder.</summary>
public static class PackFile
{
    // A fixed time keeps the checksum the same for the same content.
    private static readonly DateTimeOffset Timestamp = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public static void Build(Stream output, string name, string folder, Worlds worlds, Quality quality, BuildCache cache)
    {
        // These queries keep no order, and they wrap a fault in an AggregateException, which
        // Packer.Faults takes apart.
        var puppets = InParallel(Files(folder, "puppets", ".svg")).Select(f => Puppet.Split(f.Path, f.Name, quality.Scale, cache)).ToList();
        var pictures = InParallel(Files(folder, "art", ".svg")).SelectMany(f => Picture.DrawAll(f.Path, f.Name, quality.Scale, cache)).ToList();
        pictures.AddRange(InParallel(Files(folder, "art", ".xml")).Select(f => Picture.Draw(worlds.Scene(f.Path), f.Name, quality.Scale, cache)));
        pictures.AddRange(puppets.SelectMany(p => p.Parts));
        var location = Location.IsIn(folder) ? new Location(folder, worlds) : null;
        var composed = location?.Pictures(cache) ?? [];
        // The settings bundle shows things from all locations beside it, which is why
        // Packer.Hashes adds their hashes to its own: a change to one location must rebuild it
        // too.
        if (Path.GetFileName(folder) == "settings")
        {
            Location[] all = [.. Location.FoldersIn(Path.GetDirectoryName(folder)!).Select(f => new Location(f, worlds))];
            composed = [.. all.SelectMany(l => l.Icons(cache)), .. all.Where(l => l.Number == 0).Select(l => l.Vista()), .. WorldPicture.All(all, cache), .. worlds.Pictures()];
        }
        pictures.AddRange(InParallel([.. composed]).Select(p => Picture.Draw(p.Compose(), p.Name, quality.Scale, cache)));
        var atlas = Atlas.Build(pictures, isSmall: location is not null, withHalves: quality == Quality.Hd, cache);
        // Must come before atlas.json is added below, as that writes the index out. Pictures
        // without a slice or with a translucent middle get no core.
        foreach (var picture in pictures)
        {
            if (OpaqueCore.Of(picture, quality.Scale) is { } core)
            {
                atlas.Index["sprites"]![picture.Name]!["core"] = new JsonArray([.. core.Select(c => (JsonNode)c)]);
            }
        }

        // Closing the archive writes its directory, so this block must end before anyone reads the
        // stream; leaveOpen lets Packer rewind it for the checksum.
        using (var zip = new ZipArchive(output, ZipArchiveMode.Create, leaveOpen: true))
        {
            Add(zip, "manifest.json", new JsonObject { ["name"] = name, ["quality"] = quality.Name, ["scale"] = quality.Scale });
            foreach (var (page, key) in atlas.Pages)
            {
                using var image = cache.Open(key);
                Add(zip, $"atlas/{page}", image, CompressionLevel.NoCompression);
            }
            Add(zip, "atlas/atlas.json", atlas.Index);
            // The parallel query returned them in any order; sorting keeps the entries, and so the
            // checksum, the same.
            foreach (var puppet in puppets.OrderBy(p => p.Name, StringComparer.Ordinal))
            {
                Add(zip, $"puppets/{puppet.Name}.json", puppet.Description);
            }

            foreach (var (path, file) in Files(folder, "templates", ".xml"))
            {
                Add(zip, $"templates/{file}.xml", CheckXml(path));
            }

            if (location is not null)
            {
                foreach (var (file, template) in LocationTemplates.Templates(location, cache))
                {
                    Add(zip, $"templates/{file}.xml", Encoding.UTF8.GetBytes(template.ToString()));
                }

                var (icons, table) = LocationTemplates.Icons(location);
                Add(zip, $"tables/{icons}.json", table);
            }
            foreach (var (path, file) in Files(folder, "clips", ".xml"))
            {
                Add(zip, $"clips/{file}.xml", CheckXml(path));
            }

            foreach (var (path, file) in Files(folder, "texts", ".xml"))
            {
                Add(zip, $"texts/{file}.xml", CheckXml(path));
            }

            foreach (var (path, file) in Files(folder, "tables", ".json"))
            {
                // The additions to this one table depend on the bundles folder beside this one,
                // which the folder's own hash does not cover; Packer.Hashes accounts for them in
                // the hash of builtin.
                Add(zip, $"tables/{file}.json", file == IslandBundles.Table ? IslandBundles.AddTo(CheckJson(path), Path.Combine(folder, "..", "bundles")) : CheckJson(path));
            }

            foreach (var (file, sound) in InParallel(Files(folder, "sounds", ".json")).Select(f => (f.Name, Sound(f.Path, cache))).OrderBy(s => s.Name, StringComparer.Ordinal))
            {
                Add(zip, $"sounds/{file}", sound, CompressionLevel.NoCompression);
            }

            foreach (var (path, file) in Files(folder, "fonts", ".json"))
            {
                Add(zip, $"fonts/{file}.ttf", Font(path, file, cache), CompressionLevel.NoCompression);
            }

            if (name == "builtin")
            {
                foreach (var (file, ttf) in InterFont.Read())
                {
                    Add(zip, $"fonts/{file}", ttf, CompressionLevel.NoCompression);
                }
            }
        }
    }

    /// <summary>One by one to whoever is free, for a large background takes as long as a hundred icons. More workers would need more memory.</summary>
    private static ParallelQuery<T> InParallel<T>(T[] things) =>
        Partitioner.Create(things, EnumerablePartitionerOptions.NoBuffering).AsParallel().WithDegreeOfParallelism(Math.Min(8, Environment.ProcessorCount));

    private static byte[] Sound(string path, BuildCache cache)
    {
        var recipe = File.ReadAllText(path);
        try
        {
            // The key is made of the synthesiser and the recipe, not of the path, so the same
            // sound in another bundle or quality can come from the cache.
            return cache.Get(BuildCache.KeyFor(typeof(Synthesiser), recipe), () => Synthesiser.Render(recipe));
        }
        catch (Exception e) when (Synthesiser.IsFault(e))
        {
            // Only what the synthesiser counts as a fault is blamed on the file; other exceptions
            // pass through.
            throw new ContentException(path, e.Message, e);
        }
    }

    private static byte[] Font(string path, string name, BuildCache cache) =>
        cache.Get(BuildCache.Key(File.ReadAllText(path)), () => DisplayFont.Make(path, name));

    /// <summary>The files of a subfolder with their names: the path below it, without the ending.</summary>
    private static (string Path, string Name)[] Files(string folder, string subfolder, string ending)
    {
        var root = Path.Combine(folder, subfolder);
        if (!Directory.Exists(root))
        {
            return [];
        }

        // "templates/a/b.xml" gets the name "a/b". Slashes are made alike and the sort goes by
        // character code, so that neither system nor language changes the order.
        return [.. Directory.GetFiles(root, "*" + ending, SearchOption.AllDirectories)
            .Select(f => (f, Path.GetRelativePath(root, f)[..^ending.Length].Replace('\\', '/')))
            .OrderBy(f => f.Item2, StringComparer.Ordinal)];
    }

    /// <summary>
    /// The parsed document is thrown away: parsing only proves that the file is well formed, and
    /// its bytes go into the pack as they are.
    /// </summary>
    private static byte[] CheckXml(string path)
    {
        try
        {
            XDocument.Load(path);
        }
        catch (XmlException e)
        {
            throw new ContentException(path, e.Message, e);
        }
        return File.ReadAllBytes(path);
    }

    /// <summary>
    /// Parsed only to name a broken file now; the caller gets the untouched bytes.
    /// </summary>
    private static byte[] CheckJson(string path)
    {
        var bytes = File.ReadAllBytes(path);
        try
        {
            using var document = JsonDocument.Parse(bytes);
        }
        catch (JsonException e)
        {
            throw new ContentException(path, e.Message, e);
        }
        return bytes;
    }

    private static void Add(ZipArchive zip, string name, JsonNode json) => Add(zip, name, JsonSerializer.SerializeToUtf8Bytes(json));

    private static void Add(ZipArchive zip, string name, byte[] data, CompressionLevel level = CompressionLevel.Optimal) =>
        Add(zip, name, new MemoryStream(data), level);

    /// <summary>
    /// The other overloads end here. An archive being created takes one open entry at a time, so
    /// the stream is closed before the method returns. The time must be set before Open, as it is
    /// refused afterwards.
    /// </summary>
    private static void Add(ZipArchive zip, string name, Stream data, CompressionLevel level)
    {
        var entry = zip.CreateEntry(name, level);
        entry.LastWriteTime = Timestamp;
        using var stream = entry.Open();
        data.CopyTo(stream);
    }
}
