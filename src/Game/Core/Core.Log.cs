namespace Velmora.Game;

public sealed partial class Core
{
    /// <summary>Every line of the log stream comes through here.</summary>
    private static void LogCallback(LogType type, string message, string stackTrace)
    {
    }
}
