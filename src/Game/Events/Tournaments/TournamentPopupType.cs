namespace Velmora.Game;

/// <summary>What a tournament's skin has popups for.</summary>
public enum TournamentPopupType
{
    Event = 0,
    JoinEvent = 1,
    LeaderBoard = 2,
    Winner = 3,
    PlayNow = 4,
    LeaderBoardInfo = 5,
}
