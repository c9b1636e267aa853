using System.Text.Json;

namespace Velmora.Game;

/// <summary>Which bundles exist for this build.</summary>
public sealed record BundlesSettings
{
    private static readonly JsonSerializerOptions Form = new() { RespectNullableAnnotations = true };

    public List<Bundle> bundles { get; set; } = [];

    /// <exception cref="JsonException">The text is no list of bundles.</exception>
    public static BundlesSettings Parse(string text) =>
        JsonSerializer.Deserialize<BundlesSettings>(text, Form) ?? throw new JsonException("The list of bundles is empty.");

    public long GetTotalSiseOfBundles() => bundles.Sum(bundle => (long)bundle.fs);

    public sealed record Bundle
    {
        /// <summary>CRC-32 of the file.</summary>
        public uint crc { get; set; }

        public string name { get; set; } = "";

        public int version { get; set; }

        /// <summary>Size in bytes.</summary>
        public ulong fs { get; set; }
    }
}
