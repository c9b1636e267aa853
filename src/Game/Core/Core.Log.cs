using System.Globalization;
using System.Text;

namespace Velmora.Game;

/// <summary>Sends the log lines that the servers ask for.</summary>
public sealed partial class Core
{
    private static readonly DebugMask[] MaskOfType =
        [DebugMask.DebugError, DebugMask.DebugAssert, DebugMask.DebugWarning, DebugMask.DebugLog, DebugMask.DebugException];

    /// <summary>Every line of the log stream comes through here, from any thread.</summary>
    private static void LogCallback(LogType type, string message, string stackTrace)
    {
        if (_instance is { } core && core.environmentSettings.debugMask.HasFlag(MaskOfType[(int)type]))
        {
            core.Stage.Post(() => core.Upload(core.AddressOf(type, message, stackTrace)));
        }
    }

    private static string Base64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    private string AddressOf(LogType type, string message, string stackTrace)
    {
        var player = IsLogedInToGameServer() ? GameManager.account : null;
        return string.Format(
            CultureInfo.InvariantCulture,
            gs.CurrentEnvironmentType.debugURL,
            (byte)environmentSettings.environment,
            (int)type,
            player?.dbid ?? 0,
            TembricId.CurrentAccount?.Id ?? 0,
            DateTimeUtils.GetCurrentTime(),
            player?.getServerTime() ?? 0,
            Base64(message),
            environmentSettings.debugMask.HasFlag(DebugMask.DebugStackTrace) ? Base64(stackTrace) : "");
    }

    /// <summary>Reports on the console only: a line in the log would be sent too, without end.</summary>
    private async void Upload(string address)
    {
        var request = await Stage.Web.PostForm(address, [new("myField", "myData")]).Completion;
        Console.WriteLine(request.Succeeded ? "Form upload complete!" : request.Error);
    }
}
