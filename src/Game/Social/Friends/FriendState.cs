namespace Velmora.Game;

/// <summary>What the page of friends is about.</summary>
public enum FriendState
{
    /// <summary>Not opened yet.</summary>
    NON = 0,
    Gift = 1,
    Statues = 2,
}
