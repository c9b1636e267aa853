namespace Velmora.Game;

/// <summary>Offers to follow the game's pages.</summary>
public sealed class FollowFBInstaManager
{
    public void Init()
    {
    }
}
