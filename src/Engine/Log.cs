namespace Velmora.Engine;

/// <summary>Kinds of log lines; the numbers are those the log upload sends.</summary>
public enum LogType
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>The log stream of the whole program. It never throws. Listeners may be called from any thread.</summary>
public static class Log
{
    public static event Action<LogType, string, string>? Written;

    /// <summary>Off silences the stream for console and listeners alike.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Off leaves the lines to the listeners.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Info(string message) => Write(LogType.Log, message, "");

    public static void Warning(string message) => Write(LogType.Warning, message, "");

    public static void Error(string message) => Write(LogType.Error, message, Environment.StackTrace);

    public static void Exception(Exception error, string doing) =>
        Write(LogType.Exception, $"{doing}: {error.GetType().Name}: {error.Message}", error.StackTrace ?? "");

    private static void Write(LogType type, string message, string stackTrace)
    {
        if (!Enabled)
        {
            return;
        }

        try
        {
            if (ToConsole)
            {
                var console = type is LogType.Log ? Console.Out : Console.Error;
                console.WriteLine($"[{type}] {message}");
            }
        }
        catch (IOException)
        {
            // Nobody reads the terminal any more.
        }

        if (Written is not { } listeners)
        {
            return;
        }

        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(type, message, stackTrace);
            }
            catch (Exception)
            {
                // Whoever logs has work to do, which a full disk must not end. Logging the failure would fail as well.
            }
        }
    }
}
