using System.Collections.Concurrent;

namespace Velmora.Pack.Parts;

/// <summary>The shared parts together with each world's own, read once.</summary>
/// <param name="folder">With "parts" and "worlds".</param>
public sealed class Worlds(string folder)
{
    private readonly Lazy<PartBook> _shared = new(() => Directory.GetFiles(Path.Combine(folder, "parts"), "*.xml").Order(StringComparer.Ordinal)
        .Aggregate(new PartBook(), (book, file) => book.With(file)));

    private readonly ConcurrentDictionary<int, PartBook> _worlds = [];

    public PartBook Book(int world) => _worlds.GetOrAdd(world, w => _shared.Value.With(Path.Combine(folder, "worlds", $"w{w}.xml")));
}
