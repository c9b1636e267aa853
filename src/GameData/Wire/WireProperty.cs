namespace Velmora.GameData;

/// <summary>A property the services keep and push. Default is the text of its value before any push.</summary>
public sealed record WireProperty(string Name, WireType Type, string Default = "")
{
    /// <summary>Base and client: the only flag whose setters run for a player who never enters a world.</summary>
    public const uint BaseAndClient = 32;

    public uint Flags => BaseAndClient;
}
