namespace Velmora.Engine;

/// <summary>Where the build puts the packed content.</summary>
public static class PackedContent
{
    /// <summary>The folder with "builtin.pack" and "bundles": beside the program, or "artifacts/content" above it.</summary>
    /// <exception cref="MissingContentException">The content was never packed.</exception>
    public static string Folder()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            foreach (var name in (ReadOnlySpan<string>)["content", Path.Combine("artifacts", "content")])
            {
                var folder = Path.Combine(at.FullName, name);
                if (File.Exists(Path.Combine(folder, "builtin.pack")))
                {
                    return folder;
                }
            }
        }

        throw new MissingContentException();
    }

    public static AssetPack OpenBuiltin() => AssetPack.Open("builtin", Path.Combine(Folder(), "builtin.pack"));

    /// <summary>The bundles of a quality, "hd" or "sd".</summary>
    public static IEnumerable<AssetPack> OpenBundles(string quality)
    {
        var folder = new DirectoryInfo(Path.Combine(Folder(), "bundles", quality));
        return folder.Exists ? folder.GetFiles().Select(f => AssetPack.Open(f.Name, f.FullName)) : [];
    }
}

public sealed class MissingContentException() : Exception("The game's pictures and sounds are missing. Build it once without -p:SkipContent=true.");
