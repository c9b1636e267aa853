/*
 * Offers one video for one placement and follows it to the payout. SetData builds the VideoOffer,
 * Open draws the promise, and the click blocks HUD input and starts the video. OnWatched reports
 * the view to the account and registers ShowReward, which later flies the reward and closes the
 * popup. Each outcome of the video lifts the input block again.
 */
namespace Velmora.Game;

/// <summary>Offers a video to a player who is short of coins or spins.</summary>
public sealed class FreeCoinsPopup : Popup
{
    private FreeCoinsPopupData? _offered;
    private VideoOffer? _video;
    private bool _isClicked;
    /// <summary>
    /// Set by OnWatched and read by OnClosed, to tell a video seen to its reward from one closed
    /// early.
    /// </summary>
    private bool _isWatched;

    /// <summary>What the video pays.</summary>
    [FromTemplate] public Text _rewardAmount { get; set; } = null!;

    /// <summary>Shown when the reward is coins, and when it is spins.</summary>
    [FromTemplate] public SceneObject coins { get; set; } = null!;

    [FromTemplate] public SceneObject spins { get; set; } = null!;

    [FromTemplate] public SceneObject watchButton { get; set; } = null!;

    /// <summary>Takes the place of the other when the video brought nothing.</summary>
    [FromTemplate] public SceneObject leaveButton { get; set; } = null!;

    /// <summary>Promises the reward, or tells why there is none.</summary>
    [FromTemplate] public Text words { get; set; } = null!;

    private static ADSPlacementsManager Placements => Core.Instance.ADSController.placementsManager;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        _offered = data as FreeCoinsPopupData;
        if (_offered is { placement: var placement })
        {
            _video = new VideoOffer(placement, OnWatched, OnClosed, OnFailed);
        }
    }

    public override void Open()
    {
        // Data of another type, or none, leaves nothing to offer, so the popup is destroyed before
        // it opens.
        if (_offered is not { } offered)
        {
            DestroyPopup();
            return;
        }

        var isSpins = Placements.GetADSReward(offered.placement).spins > 0;
        spins.SetActive(isSpins);
        coins.SetActive(!isSpins);
        // SetData fills _video whenever it fills _offered, so it is not null past the check above.
        _rewardAmount.Value = _video!.RewardText ?? "";
        base.Open();
    }

    public void ClickOnFreeCoinsButton()
    {
        // _isClicked is not reset, so one popup starts at most one video.
        if (!_isClicked && IsSeen && _offered is { } offered)
        {
            _isClicked = true;
            Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
            _video!.ShowADS(offered.source);
        }
    }

    /// <param name="reward">Empty when the server doesn't pay for the video.</param>
    public void ShowReward(TReward reward)
    {
        if (reward.elements.Count == 0)
        {
            TellNothingCame("FreeCoinsPopup.Unpaid");
            return;
        }

        if (_offered is { } offered)
        {
            Placements.FlyReward(reward, gameManager?.GetRootForPopups());
            Placements.SendWatchedAdsAnalytics(offered.placement, reward);
        }

        // The reward comes by a callback, by which time the popup may already be closed.
        if (IsOpen)
        {
            Close();
        }
    }

    protected override void OnDestroyed()
    {
        // Forget reaches the advert controller through Core.Instance, so it is skipped once Core
        // is gone.
        if (Core.HasInstance)
        {
            _video?.Forget();
        }
    }

    private void OnWatched()
    {
        _isWatched = true;
        GameManager.account?.reqVideoViewCompleted(Placements.GetPlacementID(_offered!.placement), 1);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        // The popup is not closed here: it waits for ShowReward to be called with what was paid.
        Placements.SetRewardAction(ShowReward);
    }

    /// <summary>Stays open for the reward.</summary>
    private void OnClosed()
    {
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        watchButton.SetActive(false);
        // If the close comes before the success, the player first reads the "Early" text.
        // VideoOffer still listens for the success, so OnWatched can follow and the reward is
        // paid.
        if (!_isWatched)
        {
            TellNothingCame("FreeCoinsPopup.Early");
        }
    }

    private void TellNothingCame(string key)
    {
        words.Key = key;
        _rewardAmount.Value = "";
        watchButton.SetActive(false);
        leaveButton.SetActive(true);
    }

    private void OnFailed()
    {
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        Close();
    }
}
