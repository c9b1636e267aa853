/*
 * Reads the packer's embedded "InterFont" resource, itself a .NET assembly, without loading it as
 * code. Read finds the resource block inside that assembly, then walks the block's index and cuts
 * out each font. The result is sorted by file name, so its order does not depend on the index.
 */
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Text;

namespace Velmora.Pack;

/// <summary>Takes the TTF files out of the font package's assembly, where they lie in one indexed resource.</summary>
public static class InterFont
{
    public static IReadOnlyList<(string File, byte[] Data)> Read()
    {
        using var assembly = typeof(InterFont).Assembly.GetManifestResourceStream("InterFont")
            ?? throw new InvalidOperationException("The packer was built without its font: restore the packages and build again.");
        var image = new byte[assembly.Length];
        assembly.ReadExactly(image);
        using var pe = new PEReader([.. image]);
        var metadata = pe.GetMetadataReader();
        var resource = metadata.ManifestResources.Select(metadata.GetManifestResource).Single(r => metadata.GetString(r.Name) == "!AvaloniaResources");
        var section = pe.GetSectionData(pe.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress);
        // The offset counts from the start of the resources directory, and four bytes of length
        // precede the content.
        var start = (int)resource.Offset;
        var length = BitConverter.ToInt32(section.GetContent(start, 4).AsSpan());
        var data = section.GetContent(start + 4, length).ToArray();

        using var reader = new BinaryReader(new MemoryStream(data), Encoding.UTF8);
        // The block begins with the length of its index, and file offsets count from the index's
        // end: after an index of 100 bytes, offset 20 means byte 124.
        var dataStart = 4 + reader.ReadInt32();
        reader.ReadInt32(); // the index's version
        var fonts = new List<(string, byte[])>();
        for (var count = reader.ReadInt32(); count > 0; count--)
        {
            // All fields of an entry are read even if it is no font, because the next entry begins
            // right after them.
            var path = reader.ReadString();
            var offset = dataStart + reader.ReadInt32();
            var size = reader.ReadInt32();
            if (path.EndsWith(".ttf", StringComparison.OrdinalIgnoreCase))
            {
                fonts.Add((Path.GetFileName(path), data[offset..(offset + size)]));
            }
        }
        return [.. fonts.OrderBy(f => f.Item1, StringComparer.Ordinal)];
    }
}
