namespace Velmora.Game;

/// <summary>A popup of the running tournament. It goes when the tournament ends, and never comes without one.</summary>
public abstract class TournamentPopup : Popup
{
    /// <summary>Popups leave a second before the time is up.</summary>
    private const int Margin = 1;

    private Routine? timerRout;

    protected GameTournament? Tournament { get; private set; }

    /// <summary>Takes a player who has joined to the leaderboard, the first time by way of a greeting; anyone else learns how to join.</summary>
    public static void Enter(GameManager gm, GameTournament tournament, bool isAuto)
    {
        var account = GameManager.account!;
        if (account.tournamentSymbols < tournament.start_trigger_amount)
        {
            Show(gm, GameUIEnum.TournamentJoinPopup, TournamentPopupType.JoinEvent, isAuto);
        }
        else if (account.isFueCompleted(Account.TournamentPlayNow))
        {
            Show(gm, GameUIEnum.TournamentLeaderboardPopup, TournamentPopupType.LeaderBoard, isAuto);
        }
        else
        {
            account.fueComplete(Account.TournamentPlayNow);
            Show(gm, GameUIEnum.TournamentPlayNowPopup, TournamentPopupType.PlayNow, isAuto);
        }
    }

    public override void Init()
    {
        Tournament = GameManager.gameSettings?.CurrentTournament;
        Net.Event.registerOut(Events.SERVER_ACCOUNT_TOURNAMENT_END, this, TournamentEnd);
        base.Init();
        if (Tournament is { } tournament)
        {
            Fill(tournament);
        }
    }

    public override void Open()
    {
        if (Tournament is null)
        {
            DestroyPopup();
            return;
        }

        base.Open();
    }

    public override void Close()
    {
        timerRout?.Stop();
        if (IsOpen)
        {
            base.Close();
        }
        else
        {
            DestroyPopup();
        }
    }

    public void TournamentEnd(bool isStart) => Close();

    /// <summary>Called by the cross and by the main button of popups where both do the same.</summary>
    public virtual void CloseByButton() => Close();

    protected virtual void Fill(GameTournament tournament)
    {
    }

    protected void StartTimer(Text label)
    {
        timerRout?.Stop();
        timerRout = StartRoutine(TournamentCountdown.Run(label, Margin, Close));
    }

    protected void ShowNext(GameUIEnum popup, TournamentPopupType kind, bool isAuto) => Show(gameManager!, popup, kind, isAuto);

    private static void Show(GameManager gm, GameUIEnum popup, TournamentPopupType kind, bool isAuto)
    {
        GameManager.account!.analyticsTournamentShowUp(isAuto, popup.ToString());
        gm.uiManager?.OpenTournamentPopup(popup, kind, -1);
    }
}
