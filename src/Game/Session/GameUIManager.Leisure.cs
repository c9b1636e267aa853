namespace Velmora.Game;

/// <summary>Popups that nobody asked for: they keep apart from others, and a newcomer first gets to know the game.</summary>
public sealed partial class GameUIManager
{
    /// <summary>Seconds of play between two of them.</summary>
    public const double PauseBetweenNews = 180;

    /// <summary>Seconds after the start, and after a popup that the player has called.</summary>
    public const double PauseBeforeNews = 30;

    private const double Minute = 60;

    private readonly HashSet<GameUIEnum> _waitForLeisure = [];

    /// <summary>What the player knows: a race or a bonus is announced once.</summary>
    private readonly HashSet<(GameUIEnum, int)> _told = [];

    private double _nextNews;

    /// <summary>When a newcomer was let go, if that was in this session.</summary>
    private double _newcomerFrom = double.NegativeInfinity;

    /// <summary>The player has had no such popup for a while.</summary>
    public bool MayTellNews => Clock.RealNow >= _nextNews;

    /// <summary>The first road is over: from now on the player has the game to himself for a while.</summary>
    public void LetNewcomerPlay() => _newcomerFrom = Clock.RealNow;

    /// <summary>The player has arrived somewhere: news would hide what he came for.</summary>
    public void LetPlay() => _nextNews = Math.Max(_nextNews, Clock.RealNow + PauseBetweenNews);

    /// <summary>Tells the player something, or asks him for a favour, once he has had a while without anything that he did not call.</summary>
    /// <param name="open">Opens the popup, if there is still a reason.</param>
    public void AskAtLeisure(GameUIEnum type, Action? open = null, bool isSlot = false)
    {
        if (_waitForLeisure.Add(type))
        {
            StartRoutine(Ask());
        }

        IEnumerator<Wait> Ask()
        {
            yield return Leisure(type, isSlot);
            yield return Wait.For(StartRoutine(WaitForPopupCanShow(isSlot, open ?? (() => OpenPopup(type, autoOpen: true)))));
            _waitForLeisure.Remove(type);
        }
    }

    private Wait Leisure(GameUIEnum type, bool isSlot) =>
        Wait.Until(() => HasPlayed(type) && _waitForMoment == 0 && MayTellNews && _gm?.turns.MayOpenPopup(isSlot) == true);

    /// <summary>Always true for who is no newcomer.</summary>
    private bool HasPlayed(GameUIEnum type) => Clock.RealNow >= _newcomerFrom + type switch
    {
        // It has a time of its own.
        GameUIEnum.ConnectViaFacebookPopup => 0,

        // Somebody waits for an answer.
        GameUIEnum.FriendRequestPopup => 0,
        GameUIEnum.TournamentEventPopup => 4 * Minute,
        GameUIEnum.TournamentLeaderboardPopup => 10 * Minute,
        GameUIEnum.RateTheGamePopup => 20 * Minute,
        _ => 30 * Minute,
    };
}
