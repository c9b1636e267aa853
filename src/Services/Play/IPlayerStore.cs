namespace Velmora.Services;

/// <summary>What the rules may read of kept players, also of those who are away.</summary>
public interface IPlayerStore
{
    /// <summary>The saved state in the form of now, or null when the player has none yet.</summary>
    string? Load(ulong dbid);

    /// <summary>So many of the first players; ids start at <see cref="GameSetup.FirstPlayerId"/>.</summary>
    IReadOnlyList<ulong> First(int count);

    /// <summary>Whether a saved player, whoever it is, has had the goods of this payment.</summary>
    bool IsUsed(string payment) => false;
}
