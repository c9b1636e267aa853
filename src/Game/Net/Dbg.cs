/*
 * Passes messages to the engine's log with a local time stamp, if debugLevel lets them through. A
 * message is written when debugLevel is at or below its own level, and the level can be changed
 * while the program runs.
 */
using System.Globalization;
using Velmora.Engine;

namespace Velmora.Game.Net;

public enum DEBUGLEVEL
{
    DEBUG = 0,
    INFO = 1,
    WARNING = 2,
    ERROR = 3,
    /// <summary>
    /// Above every message level, so even errors are dropped.
    /// </summary>
    NOLOG = 4,
}

/// <summary>The game-server client's levelled logger.</summary>
public static class Dbg
{
    /// <summary>
    /// At WARNING (2), INFO (1) is dropped and ERROR (3) still written.
    /// </summary>
    public static DEBUGLEVEL debugLevel { get; set; } = DEBUGLEVEL.DEBUG;

    public static void DEBUG_MSG(string text)
    {
        if (debugLevel <= DEBUGLEVEL.DEBUG)
        {
            Log.Info(Stamp(text));
        }
    }

    public static void INFO_MSG(string text)
    {
        if (debugLevel <= DEBUGLEVEL.INFO)
        {
            Log.Info(Stamp(text));
        }
    }

    public static void WARNING_MSG(string text)
    {
        if (debugLevel <= DEBUGLEVEL.WARNING)
        {
            Log.Warning(Stamp(text));
        }
    }

    public static void ERROR_MSG(string text)
    {
        if (debugLevel <= DEBUGLEVEL.ERROR)
        {
            Log.Error(Stamp(text));
        }
    }

    public static void profileStart(string name)
    {
    }

    public static void profileEnd(string name)
    {
    }

    /// <summary>
    /// The invariant culture keeps the stamp the same under every regional setting.
    /// </summary>
    private static string Stamp(string text) =>
        $"[{DateTime.Now.ToString("yyyy-MM-dd HH:mm:ss fff", CultureInfo.InvariantCulture)}] {text}";
}
