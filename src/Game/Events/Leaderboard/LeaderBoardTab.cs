namespace Velmora.Game;

/// <summary>Whom the stars' leaderboard compares; the server knows the numbers.</summary>
public enum LeaderBoardTab
{
    Friends = 0,
    Global = 1,
}
