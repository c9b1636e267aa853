/*
 * Shows the player's progress towards the boxes and asks for the ranking. Init must run before
 * Open: it sets the tournament and calls Fill, which sets up the track and the boxes and registers
 * the handler that draws the rows. Open then keeps the last known place, from which the climb
 * starts, and hands the board request to the base popup. A tap on a box shows its contents, and
 * OnUpdate hides them at the next release.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The running tournament: time left, the boxes on the player's way, and who is where.</summary>
public sealed partial class TournamentLeaderboardPopup : TournamentPopup
{
    private const float TrackLength = 640;

    private int lastOpenedID = -1;
    private bool isFromButton;
    private TournamentBoxRewardInfo? showedBox;

    [FromTemplate] private Text timer = null!;
    [FromTemplate] private Text boxesCountText = null!;
    [FromTemplate] private List<Picture> boxes = [];
    [FromTemplate] private TournamentTrack slider = null!;

    /// <summary>One for each box of a stretch; the last is about the tournament's last box.</summary>
    [FromTemplate] private List<TournamentBoxRewardInfo> boxRewards = [];

    public override void Open()
    {
        if (Tournament is null || GameManager.account is not { current_tournament_id: not 0 } account)
        {
            DestroyPopup();
            return;
        }

        _placeBefore = account.tournament_place;
        Open(account.reqTournamentBoard);
    }

    public override void Close()
    {
        _drawing?.Stop();
        // The drawing may have been stopped before it gave input back, so that is done here.
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        base.Close();
    }

    public void OpenInfoClick()
    {
        ShowNext(GameUIEnum.TournamentInfoPopup, TournamentPopupType.LeaderBoardInfo, isAuto: false);
        Close();
    }

    /// <summary>A tap on a box tells what is in it; another takes that away.</summary>
    public void ShowRewardElement(int id)
    {
        SetBoxesData();
        // The release that ends this very tap would make OnUpdate hide the box at once; the flag
        // lets one release pass.
        isFromButton = true;
        // Must be read before HideBox clears showedBox. The ID outlives the hiding, so it cannot
        // tell by itself whether the box is still shown.
        var wasShown = showedBox is not null && lastOpenedID == id;
        HideBox();
        if (!wasShown)
        {
            lastOpenedID = id;
            showedBox = boxRewards[id];
            showedBox.Show();
        }
    }

    protected override void Fill(GameTournament tournament)
    {
        var symbols = GameManager.account!.tournamentSymbols;
        var stretch = GameManager.gameSettings!.GetTournamentSegment(symbols);
        if (stretch.Count > 0)
        {
            slider.Set(stretch, symbols);
            TournamentTrack.PlaceBoxes(boxes, stretch, TrackLength);
            for (var i = 0; i < Math.Min(stretch.Count - 1, boxRewards.Count); i++)
            {
                // The first entry is the start of the stretch, not a box: for 100, 150, 220 the
                // first two boxes get 150 and 220.
                boxRewards[i].reachCount = stretch[i + 1];
            }
        }

        // Comes after the loop, so the last view keeps the tournament's final amount even if the
        // loop has written to it.
        boxRewards[^1].reachCount = tournament.main_progress_reward.LastOrDefault()?.amount ?? 0;
        gameManager?.windowsManager?.slotsWindow?.tournamentButton?.SetBoxPictures(boxes);
        var reached = GameManager.gameSettings.GetClaimedBoxesCount(symbols);
        boxesCountText.Value = string.Create(CultureInfo.InvariantCulture, $"{reached}/{tournament.main_progress_reward.Count}");
        SetBoxesData();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_LEADERBOARDTOURNAMENT, this, DrawLeaderBoardElements);
        StartTimer(timer);
        _scrollRect.ValueChanged += _ => ScrollRectValueChanged();
    }

    protected override void OnUpdate()
    {
        if (Stage.Input.WentUp)
        {
            if (!isFromButton)
            {
                HideBox();
            }

            isFromButton = false;
        }
    }

    private void HideBox()
    {
        showedBox?.Hide();
        showedBox = null;
    }

    private void SetBoxesData()
    {
        var rewards = GameManager.gameSettings!.GetTournamentSegmentReward(GameManager.account!.tournamentSymbols);
        // Stops one short of the views, since the last is kept for the tournament's final reward.
        for (var i = 0; i < Math.Min(rewards.Count, boxRewards.Count - 1); i++)
        {
            boxRewards[i].SetData(rewards[i], isRoundedCoins: true);
        }

        if (GameManager.gameSettings.GetLastTournamentReward() is { } last)
        {
            boxRewards[^1].SetData(last, isRoundedCoins: true);
        }
    }
}
