/*
 * Climbs from the program's own directory towards the root and returns the nearest
 * artifacts/content, so the depth of the build output does not matter; it throws when no level has
 * one.
 */
namespace Velmora.Bench;

/// <summary>Where the build put the packed content.</summary>
internal static class ContentFolder
{
    public static string Find()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            var folder = Path.Combine(at.FullName, "artifacts", "content");
            if (Directory.Exists(folder))
            {
                return folder;
            }
        }

        throw new DirectoryNotFoundException("The content is not packed: artifacts/content is missing.");
    }
}
