/*
 * Builds the packs that changed, notes what they were made of, and deletes those whose source is
 * gone. Run lists the outputs with Sources, compares each folder's hash from Hashes with the one
 * in state.json and has PackFile.Build make those that differ, a few at a time. Faults in content
 * are gathered, not thrown, so one run reports them for all outputs; any other exception ends the
 * run. After content faults the state is still written, but icons, bundle lists and the cache's
 * clean-up wait for a run without them.
 */
using System.Collections.Concurrent;
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Velmora.Pack.Art;
using Velmora.Pack.Parts;
using Velmora.Pack.Web;
using Velmora.Synth;

namespace Velmora.Pack;

/// <summary>What a run rebuilt (paths below the output folder) and which files were at fault.</summary>
public sealed record PackResult(IReadOnlyList<string> Built, IReadOnlyList<ContentException> Faults);

/// <summary>Turns the content folder into the built-in pack and the bundles, rebuilding only what changed.</summary>
public static class Packer
{
    private const string StateFile = "state.json";

    private static readonly JsonSerializerOptions Json = new() { WriteIndented = true };

    /// <summary>
    /// One output to make. Output is its path below the output folder, with forward slashes, and
    /// serves as key in the state file.
    /// </summary>
    private sealed record Source(string Name, string Folder, Quality Quality, string Output);

    /// <summary>Of one output: the hash of all that went into it, and what the lists of bundles say about it.</summary>
    private sealed record Made(string Inputs, uint Crc, long Size);

    public static PackResult Run(string contentFolder, string outFolder, string? cacheFolder = null)
    {
        Directory.CreateDirectory(outFolder);
        var cache = new BuildCache(cacheFolder ?? Path.Combine(outFolder, ".cache"));
        using var guard = cache.Lock();

        var before = ReadState(Path.Combine(outFolder, StateFile));
        // Filled from several threads. An output that fails gets no entry, so the next run builds
        // it again.
        var after = new ConcurrentDictionary<string, Made>();
        var built = new ConcurrentBag<string>();
        var faults = new ConcurrentDictionary<string, ContentException>();
        var sources = Sources(contentFolder);
        var artFolder = Path.Combine(contentFolder, "art");
        var worlds = new Worlds(artFolder);
        // Distinct, as a bundle folder stands in the list once for each quality.
        var hashes = Hashes([.. sources.Select(s => s.Folder).Distinct()], artFolder);

        // Each keeps all processors busy by itself, but for its pauses: the others fill them. More would only take more memory.
        var few = new ParallelOptions { MaxDegreeOfParallelism = 4 };
        Parallel.ForEach(Partitioner.Create(sources, EnumerablePartitionerOptions.NoBuffering), few, source =>
        {
            var inputs = hashes[source.Folder];
            var file = Path.Combine(outFolder, source.Output);
            // All three are needed: an entry from before, the same inputs, and the file itself,
            // which may have been deleted since.
            if (before.TryGetValue(source.Output, out var known) && known.Inputs == inputs && File.Exists(file))
            {
                // Carried over, or the next state would forget it and the bundle lists would lack
                // it.
                after[source.Output] = known;
                return;
            }
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(file)!);
                // A game that has the old file open keeps it; a build that is killed leaves no half file.
                using (var output = File.Create(file + ".new"))
                {
                    PackFile.Build(output, source.Name, source.Folder, worlds, source.Quality, cache);
                    // Build leaves the stream at its end, but the checksum must cover the file
                    // from its first byte.
                    output.Position = 0;
                    var crc = new Crc32();
                    crc.Append(output);
                    after[source.Output] = new Made(inputs, crc.GetCurrentHashAsUInt32(), output.Length);
                }
                File.Move(file + ".new", file, overwrite: true);
                built.Add(source.Output);
            }
            catch (Exception e) when (Faults(e) is { Count: > 0 } found)
            {
                // One fault for each file is kept: a folder packed in two qualities can meet the
                // same one twice.
                found.ForEach(fault => faults.TryAdd(fault.File, fault));
            }
            finally
            {
                // After a successful move there is nothing left here, and File.Delete accepts
                // that.
                File.Delete(file + ".new");
            }
        });

        try
        {
            WebPictures.Write(contentFolder, outFolder, worlds, cache);
        }
        catch (Exception e) when (Faults(e) is { Count: > 0 } found)
        {
            found.ForEach(fault => faults.TryAdd(fault.File, fault));
        }

        // Outputs whose source is gone. One that merely failed still has its source, so its last
        // good file stays.
        foreach (var stale in before.Keys.Where(k => sources.All(s => s.Output != k)))
        {
            File.Delete(Path.Combine(outFolder, stale));
        }

        // Written despite faults, so that what succeeded is not built again.
        File.WriteAllText(Path.Combine(outFolder, StateFile), JsonSerializer.Serialize(after.OrderBy(p => p.Key, StringComparer.Ordinal).ToDictionary(), Json));
        // WriteBundleList looks up every source of its quality in after and would throw on one
        // that failed.
        if (faults.IsEmpty)
        {
            DrawIcons(Path.Combine(contentFolder, "builtin", "art", "games"), Path.Combine(outFolder, "icons"), cache);
            WriteBundleList(outFolder, "bundles.json", sources, Quality.Hd, after);
            WriteBundleList(outFolder, "bundles-sd.json", sources, Quality.Sd, after);
            cache.RemoveOld();
        }
        return new PackResult([.. built.Order(StringComparer.Ordinal)], [.. faults.Values.OrderBy(f => f.File, StringComparer.Ordinal)]);
    }

    private static List<Source> Sources(string contentFolder)
    {
        var sources = new List<Source>();
        var builtin = Path.Combine(contentFolder, "builtin");
        if (Directory.Exists(builtin))
        {
            sources.Add(new Source("builtin", builtin, Quality.Hd, "builtin.pack"));
        }

        var bundles = Path.Combine(contentFolder, "bundles");
        if (!Directory.Exists(bundles))
        {
            return sources;
        }

        // Folders without a single file at any depth are no bundles.
        var folders = Directory.GetDirectories(bundles).Where(f => Directory.EnumerateFiles(f, "*", SearchOption.AllDirectories).Any()).Order(StringComparer.Ordinal).ToList();
        // One quality after the other: the second finds the sounds already made.
        foreach (var quality in Quality.All)
        {
            foreach (var folder in folders)
            {
                var name = Path.GetFileName(folder);
                // Small devices ask for names of their own; texts are the same for all.
                var ownName = quality == Quality.Sd && name != "localization" ? name + "sd" : name;
                sources.Add(new Source(ownName, folder, quality, $"bundles/{quality.Name}/{ownName}"));
            }
        }
        return sources;
    }

    /// <summary>The maker's games show each other's icons, so these come from the web as well.</summary>
    private static void DrawIcons(string artFolder, string outFolder, BuildCache cache)
    {
        if (!Directory.Exists(artFolder))
        {
            return;
        }

        Directory.CreateDirectory(outFolder);
        foreach (var path in Directory.GetFiles(artFolder, "*.svg"))
        {
            File.WriteAllBytes(Path.Combine(outFolder, Path.GetFileNameWithoutExtension(path) + ".png"), Drawing.Png(new SvgSource(path), cache));
        }
    }

    private static void WriteBundleList(string outFolder, string file, List<Source> sources, Quality quality, IReadOnlyDictionary<string, Made> made)
    {
        // The prefix leaves out builtin.pack, which is no bundle. The mask keeps 30 bits, so even
        // a checksum of 0xFFFFFFFF gives version 1073741824, within an int, and a checksum of 0
        // gives 1.
        var bundles = sources
            .Where(s => s.Output.StartsWith($"bundles/{quality.Name}/", StringComparison.Ordinal))
            // The version only has to differ when the content does, and to stay a positive int.
            .Select(s => (s.Name, Made: made[s.Output]))
            .Select(b => new { crc = b.Made.Crc, name = b.Name, version = (int)(b.Made.Crc & 0x3FFFFFFF) + 1, fs = (ulong)b.Made.Size });
        Directory.CreateDirectory(Path.Combine(outFolder, "bundles"));
        File.WriteAllText(Path.Combine(outFolder, "bundles", file), JsonSerializer.Serialize(new { bundles }, Json));
    }

    /// <summary>Locations are made of shared parts, and the map's icons of all locations.</summary>
    private static Dictionary<string, string> Hashes(string[] folders, string artFolder)
    {
        // The hashes are only compared, never decoded, so further inputs are simply joined on as
        // text.
        var hashes = folders.ToDictionary(f => f, HashFolder);
        // PackFile adds to a table of builtin what depends on the bundles, so that counts as its
        // input.
        foreach (var builtin in folders.Where(f => Path.GetFileName(f) == "builtin"))
        {
            hashes[builtin] += string.Concat(IslandBundles.In(Path.Combine(builtin, "..", "bundles")));
        }

        if (!Directory.Exists(artFolder))
        {
            return hashes;
        }

        var art = HashFolder(artFolder);
        var locations = folders.Where(Location.IsIn).ToArray();
        foreach (var location in locations)
        {
            hashes[location] += art;
        }

        // Pictures in .xml are composed by Worlds, which is built on the shared art folder, so a
        // change there touches these folders as well.
        foreach (var folder in folders.Where(f => Directory.Exists(Path.Combine(f, "art")) && Directory.EnumerateFiles(Path.Combine(f, "art"), "*.xml", SearchOption.AllDirectories).Any()))
        {
            hashes[folder] += art;
        }

        // Has to come last: it joins the hashes of the locations, which must already include the
        // shared art.
        foreach (var settings in folders.Where(f => Path.GetFileName(f) == "settings"))
        {
            hashes[settings] += string.Concat(locations.Select(l => hashes[l]));
        }

        return hashes;
    }

    private static string HashFolder(string folder)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        // Another packer may draw the same sources differently.
        hash.AppendData(typeof(Packer).Module.ModuleVersionId.ToByteArray());
        hash.AppendData(typeof(Synthesiser).Module.ModuleVersionId.ToByteArray());
        // Sorted, because the file system promises no order and the hash depends on it.
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            // The name counts too, so a renamed file changes the hash. The zero byte ends the name
            // and the hash after it has a fixed length, so that one file's bytes cannot pass for
            // part of the next.
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(folder, file).Replace('\\', '/') + '\0'));
            hash.AppendData(SHA256.HashData(File.ReadAllBytes(file)));
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    private static Dictionary<string, Made> ReadState(string file)
    {
        if (!File.Exists(file))
        {
            return [];
        }

        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, Made>>(File.ReadAllText(file)) ?? [];
        }
        catch (JsonException e)
        {
            Console.Error.WriteLine($"{file} cannot be read ({e.Message}): packing everything again");
            return [];
        }
    }

    /// <summary>
    /// An empty list means that something other than content failed, and the filters in Run then
    /// let the exception pass. A mixed aggregate counts as such, so that no other failure is hidden
    /// behind a content fault.
    /// </summary>
    private static List<ContentException> Faults(Exception e) => e switch
    {
        ContentException fault => [fault],
        AggregateException many when many.Flatten().InnerExceptions.All(i => i is ContentException)
            => [.. many.Flatten().InnerExceptions.Cast<ContentException>()],
        _ => [],
    };
}
