/*
 * Offers coins for a video in the village and takes the button away while its ad placement has
 * nothing to show. IsCanShowButton asks the placements for a source and keeps the answer in
 * isVisible, while Show and Hide keep in canBeShow whether the village wants its buttons; the
 * button needs both. A press goes through WatchAD to the video, which answers through OnWatched,
 * OnClosed or OnFailed. WatchAD blocks the HUD's input, so each of these three has to lift the
 * block again.
 */
namespace Velmora.Game;

/// <summary>The village's button that gives coins for a video, as long as there is something to build.</summary>
public sealed class CoinsForAdHUD : HUDElement, IAdsElement
{
    private const PlacementType _placement = PlacementType.location_placement;

    private VideoOffer? _video;
    private IAdsSource? _adsSource;
    private Routine? _waitForNextShow;

    /// <summary>The village's buttons are on the screen.</summary>
    private bool canBeShow = true;
    /// <summary>
    /// The last answer of IsCanShowButton. WatchAD and Withdraw clear it, so Show brings nothing up
    /// until the placement has been checked again.
    /// </summary>
    private bool isVisible;
    private bool _isCanClick = true;
    private bool _isClicked;

    [FromTemplate] public Text _rewardAmount { get; set; } = null!;

    /// <summary>Plays "click_trigger" when it is pressed.</summary>
    [FromTemplate] public Animator _animator { get; set; } = null!;

    private static ADSController Adverts => Core.Instance.ADSController;

    private static ADSPlacementsManager Placements => Adverts.placementsManager;

    /// <summary>
    /// Made on first use. OnDestroyed reads the field instead, so that the end of the button does
    /// not create an offer only to forget it.
    /// </summary>
    private VideoOffer Video => _video ??= new VideoOffer(_placement, OnWatched, OnClosed, OnFailed);

    public override void Init(GameManager gm, WindowsManager? wm)
    {
        base.Init(gm, wm);
        Messages.Subscribe(MsgName.COINS_ADS_SET_CLICKED, this, SetClicked);
        // The base's Hide leaves canBeShow true; the override would clear it, and the check at the
        // end of Init could then not show the button.
        base.Hide();
        Adverts.SubscribePlacementToUpdate(this);
        IsCanShowButton();
    }

    public override void Show()
    {
        canBeShow = true;
        if (isVisible && GameManager.account is { IsAllBuilt: false })
        {
            SetRewardData();
            base.Show();
        }
    }

    public override void Hide()
    {
        canBeShow = false;
        base.Hide();
    }

    public void UpdateData()
    {
        Placements.SetPlacementToCompleteShow(_placement);
        IsCanShowButton();
    }

    public void IsCanShowButton()
    {
        if (!Adverts.canShowAdsElements)
        {
            return;
        }

        _adsSource = Placements.GetPlacementSource(_placement);
        isVisible = _adsSource is not null && Placements.CheckCanShowPlacement(_placement);
        if (!isVisible)
        {
            base.Hide();
            return;
        }

        SetClicked(false);
        // Outside the village or under an open window only isVisible is kept, and a later Show
        // brings the button up.
        if (canBeShow && _wm is { currentState: WindowsManager.States.Village, activeWindow: null })
        {
            Show();
        }
    }

    public void SetClicked(bool state)
    {
        _isClicked = state;
        _isCanClick = !state;
    }

    /// <summary>The line broke during its video; it may be offered again later.</summary>
    public void SetCanShow()
    {
        SetClicked(false);
        Withdraw();
    }

    public void WatchAD()
    {
        if (_gm is { IsUpgradeAnimation: true } || _isClicked || !_isCanClick)
        {
            return;
        }

        // Set before the video starts, so that a second press is dropped by the check above.
        SetClicked(true);
        _animator.SetTrigger("click_trigger");
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
        base.Hide();
        isVisible = false;
        Video.ShowADS(_adsSource);
    }

    public void ShowReward(TReward reward)
    {
        Placements.FlyReward(reward, Object);
        Placements.SendWatchedAdsAnalytics(_placement, reward);
    }

    protected override void OnDestroyed()
    {
        if (Core.HasInstance)
        {
            Adverts.UnsubscribePlacementToUpdate(this);
            _video?.Forget();
        }
    }

    private void SetRewardData()
    {
        if (Video.RewardText is { } text)
        {
            _rewardAmount.Value = text;
        }
    }

    private void OnWatched()
    {
        GameManager.account?.reqVideoViewCompleted(Placements.GetPlacementID(_placement), 1);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        Placements.SetRewardAction(ShowReward);
        SetClicked(false);
    }

    private void OnClosed()
    {
        SetCanShow();
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        // A wait left from an earlier video is stopped first, so that only one leads back to
        // IsCanShowButton.
        _waitForNextShow?.Stop();
        _waitForNextShow = StartRoutine(Placements.WaitForNextShow(_placement, IsCanShowButton));
    }

    private void OnFailed()
    {
        SetCanShow();
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        // Unlike after a closed video, the placement is asked again at once, so the button may be
        // back within this call.
        IsCanShowButton();
    }

    /// <summary>Off the screen until its placement may show again; the village's other buttons stay.</summary>
    private void Withdraw()
    {
        base.Hide();
        isVisible = false;
        canBeShow = true;
    }
}
