using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>
/// Screens packed before their sources changed may not fit the program, which then stands still with no word to see. This gives the
/// word to whoever builds without packing; a published game has no sources beside it.
/// </summary>
internal static class StaleContent
{
    private const string Notice = "Something failed, and what lies in content/ is newer than what the game shows. Build it once without -p:SkipContent=true.";

    private static int _isTold;

    /// <summary>Tells of it with the first failure only: most changes do no harm.</summary>
    public static void Watch(Stage stage, string packed)
    {
        var sources = Path.GetFullPath(Path.Combine(packed, "..", "..", "content"));
        var stamp = Path.Combine(packed, "packed");
        if (!File.Exists(stamp) || !Directory.Exists(sources))
        {
            return;
        }

        Log.Written += (type, message, _) =>
        {
            // The buses write the failures of their listeners as errors.
            var isFailure = type is LogType.Exception || (type is LogType.Error && message.Contains("Exception: ", StringComparison.Ordinal));
            if (isFailure && Interlocked.Exchange(ref _isTold, 1) == 0 && IsOlder(stamp, sources))
            {
                Console.Error.WriteLine(Notice);
                stage.Post(() => GameWindow.Tell("Velmora", Notice));
            }
        };
    }

    private static bool IsOlder(string stamp, string sources)
    {
        var packed = File.GetLastWriteTimeUtc(stamp);
        return Directory.EnumerateFiles(sources, "*", SearchOption.AllDirectories).Any(file => File.GetLastWriteTimeUtc(file) > packed);
    }
}
