using System.Text.Json.Serialization;

namespace Velmora.Game;

/// <summary>The game was started so many times.</summary>
public sealed class LaunchCounter : Condition
{
    public int launchCounter { get; set; }

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public ComparerType comparerType { get; set; }

    public override bool IsReady()
    {
        var launches = (int)(GameManager.account?.launch_counter ?? 0);
        return comparerType switch
        {
            ComparerType.Equal => launches == launchCounter,
            ComparerType.GreaterEqual => launches >= launchCounter,
            ComparerType.LessEqual => launches <= launchCounter,
            ComparerType.Greater => launches > launchCounter,
            ComparerType.Less => launches < launchCounter,
            ComparerType.NotEqual => launches != launchCounter,
            _ => true,
        };
    }
}
