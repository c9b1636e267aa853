using System.Globalization;
using System.Runtime.CompilerServices;

namespace Velmora.Game.Tests;

internal static class Culture
{
    /// <summary>Numbers are written alike on every machine, unless a test wants them otherwise.</summary>
    [ModuleInitializer]
    internal static void Fix() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
