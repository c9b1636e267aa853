/*
 * Compares the account's launch count, 0 without an account, with launchCounter: GreaterEqual and
 * 3 hold at counts of 3 and up.
 */
using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>The game was started so many times.</summary>
public sealed class LaunchCounter : Condition
{
    public int launchCounter { get; set; }

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public ComparerType comparerType { get; set; }

    public override bool IsReady() => comparerType.Holds((int)(GameManager.account?.launch_counter ?? 0), launchCounter);
}
