namespace Velmora.Game;

/// <summary>Looks of a leaderboard's rows; the first three are places.</summary>
public enum LeaderBoardElementType
{
    Gold = 1,
    Silver = 2,
    Bronze = 3,
    Basic = 4,
    You = 5,
}
