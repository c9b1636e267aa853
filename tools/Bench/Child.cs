using System.Diagnostics;

namespace Velmora.Bench;

/// <summary>This program once more, in a process of its own.</summary>
internal static class Child
{
    public static ProcessStartInfo Info(params string[] arguments) =>
        new(Environment.ProcessPath!, Environment.ProcessPath!.Contains("dotnet", StringComparison.Ordinal)
            ? [Environment.GetCommandLineArgs()[0], .. arguments]
            : arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        };
}
