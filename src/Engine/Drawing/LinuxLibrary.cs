namespace Velmora.Engine;

/// <summary>What only the usual C library of Linux offers. Without it the program runs all the same.</summary>
internal static class LinuxLibrary
{
    /// <summary>Does nothing on other systems.</summary>
    public static void Ask(Action request)
    {
        if (!OperatingSystem.IsLinux())
        {
            return;
        }

        try
        {
            request();
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library.
        }
    }
}
