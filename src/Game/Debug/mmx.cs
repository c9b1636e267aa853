namespace Velmora.Game;

#pragma warning disable CS8981 // All of the game knows it by this name.

/// <summary>Where any part of the game tells the debug panel something; without a panel it only goes to the log.</summary>
public static class mmx
{
    /// <summary>The panel that is shown.</summary>
    public static DebugPanel? DBG { get; internal set; }

    public static void print(string text)
    {
        if (Core.HasInstance)
        {
            Log.Info("mmx." + text);
        }

        DBG?.addString(text);
    }

    /// <summary>Whether the connection to the game server stands. From any thread.</summary>
    public static void status(bool flag) => DBG?.status(flag);

    public static void clear() => DBG?.ClearConsole();
}
