using System.Collections.Concurrent;

namespace Velmora.Pack.Parts;

/// <summary>The shared parts together with each world's own, read once.</summary>
/// <param name="folder">With "parts" and "worlds".</param>
public sealed class Worlds(string folder)
{
    private readonly Lazy<PartBook> _shared = new(() => Directory.GetFiles(Path.Combine(folder, "parts"), "*.xml").Order(StringComparer.Ordinal)
        .Aggregate(new PartBook(), (book, file) => book.With(file)));

    private readonly ConcurrentDictionary<int, PartBook> _worlds = [];

    private readonly Lazy<string> _version = new(() => BuildCache.Key(
        [.. Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal).Select(File.ReadAllText)]));

    /// <summary>Another one when any part has changed.</summary>
    public string Version => _version.Value;

    public PartBook Book(int world) => _worlds.GetOrAdd(world, w => _shared.Value.With(Path.Combine(folder, "worlds", $"w{w}.xml")));
}
