namespace Velmora.GameData;

/// <summary>Coins that a newcomer's first raid brings: the game shows them beforehand, the server pays no others.</summary>
public static class TutorialRaidPrize
{
    public const ulong Least = 80_000;
    public const ulong Most = 100_000;
}
