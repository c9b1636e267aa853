namespace Velmora.Game;

/// <summary>Popups that want something of the player: they keep apart from others, and a newcomer first gets to know the game.</summary>
public sealed partial class GameUIManager
{
    private const double Minute = 60;

    private readonly HashSet<GameUIEnum> _waitForLeisure = [];

    /// <summary>When a newcomer was let go, if that was in this session.</summary>
    private double _newcomerFrom = double.NegativeInfinity;

    /// <summary>The first road is over: from now on the player has the game to himself for a while.</summary>
    public void LetNewcomerPlay() => _newcomerFrom = Clock.RealNow;

    /// <summary>Asks the player for a favour, once he has had a while without anything that he did not call.</summary>
    public void AskAtLeisure(GameUIEnum type)
    {
        if (_waitForLeisure.Add(type))
        {
            StartRoutine(Ask());
        }

        IEnumerator<Wait> Ask()
        {
            yield return Leisure(type);
            _waitForLeisure.Remove(type);
            OpenWhenQuiet(type);
        }
    }

    private Wait Leisure(GameUIEnum type) => Wait.Until(() => HasPlayed(type) && _waitForMoment == 0 && Clock.RealNow >= _nextStartPopup);

    /// <summary>Always true for who is no newcomer.</summary>
    private bool HasPlayed(GameUIEnum type) => Clock.RealNow >= _newcomerFrom + type switch
    {
        GameUIEnum.TournamentEventPopup => 4 * Minute,
        GameUIEnum.TournamentLeaderboardPopup => 10 * Minute,
        GameUIEnum.RateTheGamePopup => 20 * Minute,
        _ => 30 * Minute,
    };
}
