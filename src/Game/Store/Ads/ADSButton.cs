/*
 * Offers one placement's video and carries a tap through to the reward. Init and UpdateData lead
 * to CheckShow, which keeps a source in _adsSource and shows or hides the button; ClickOnButton
 * hands that source to the VideoOffer. The offer answers through TakeReward, OnClosed or OnFailed,
 * and each of them lifts the HUD block that the tap set. Init has to come first, because Take does
 * nothing while rewardAction is null.
 */
namespace Velmora.Game;

/// <summary>Offers a video for a reward; hidden while there is none to show.</summary>
public sealed class ADSButton : Behaviour, IAdsElement
{
    private CanvasGroup? _canvasGroup;
    private PlacementType _placement;
    private VideoOffer? _offer;
    private IAdsSource? _adsSource;
    private Routine? _waitForNextShow;
    private Action<TReward?>? rewardAction;
    private bool _isClicked;

    /// <summary>What the video pays.</summary>
    private Text? _rewardAmount { get; set; }

    private static ADSController Adverts => Core.Instance.ADSController;

    private static ADSPlacementsManager Placements => Adverts.placementsManager;

    private VideoOffer Offer => _offer ??= new VideoOffer(_placement, TakeReward, OnClosed, OnFailed);

    /// <param name="action">Gets the server's reward; travelling back has none.</param>
    public void Init(Action<TReward?> action)
    {
        rewardAction = action;
        Show(false);
        if (Adverts.canShowAdsElements)
        {
            CheckShow();
        }
    }

    /// <summary>By its opacity owners know whether a video is offered.</summary>
    public CanvasGroup GetGroup() => _canvasGroup ??= Object.GetOrAdd<CanvasGroup>();

    public void UpdateData()
    {
        Placements.SetPlacementToCompleteShow(_placement);
        CheckShow();
    }

    public void CheckShow()
    {
        // The source is asked for first because GetPlacementSource may change the placement's
        // network, and CheckCanShowPlacement counts impressions against that network's cap.
        _adsSource = Placements.GetPlacementSource(_placement);
        var canShow = _adsSource is not null && Placements.CheckCanShowPlacement(_placement);
        // A tap is forgotten only once a video can be offered again; while canShow is false, true
        // & !false leaves _isClicked set.
        _isClicked &= !canShow;
        Show(canShow);
        if (_adsSource is not null && !canShow)
        {
            StartWaitForNextShow();
        }
    }

    public void Show(bool needShow)
    {
        GetGroup().Show(needShow);
        if (needShow && Offer.RewardText is { } text)
        {
            _rewardAmount?.Value = text;
        }
    }

    public void ClickOnButton()
    {
        if (!_isClicked)
        {
            Show(false);
            _isClicked = true;
            BlockHud(true);
            Offer.ShowADS(_adsSource);
        }
    }

    protected override void OnCreated() => Adverts.SubscribePlacementToUpdate(this);

    protected override void OnDestroyed()
    {
        if (Core.HasInstance)
        {
            Adverts.UnsubscribePlacementToUpdate(this);
            // Goes through the field, so that no offer is built here merely to be forgotten.
            _offer?.Forget();
        }
    }

    private void BlockHud(bool isBlocked) => Messages.Send(MsgName.HUD_BLOCK_INPUT, isBlocked, this);

    private void TakeReward()
    {
        GameManager.account?.reqVideoViewCompleted(Placements.GetPlacementID(_placement), 1);
        BlockHud(false);
        if (_placement != PlacementType.travel_back_placement)
        {
            // The reward is not known yet: Take waits in the placements manager until
            // OnRewardAction passes it on. There is a single slot, so a later call replaces it.
            Placements.SetRewardAction(Take);
        }
        else
        {
            // The way itself is the reward.
            Take(null);
        }
    }

    private void Take(TReward? reward)
    {
        if (rewardAction is not null)
        {
            rewardAction(reward);
            Placements.SendWatchedAdsAnalytics(_placement, reward);
        }
    }

    private void OnClosed()
    {
        BlockHud(false);
        if (_placement != PlacementType.travel_back_placement)
        {
            StartWaitForNextShow();
        }

        if (_placement == PlacementType.daily_quest_placement)
        {
            Messages.Send(MsgName.ADS_START_WAIT_TO_NEXT_SHOW);
        }
    }

    private void OnFailed()
    {
        BlockHud(false);
        CheckShow();
    }

    private void StartWaitForNextShow()
    {
        _waitForNextShow?.Stop();
        // With the day's impressions used up, waiting out the cooldown would not help, so no
        // routine runs; otherwise it polls each second and ends in CheckShow.
        _waitForNextShow = Placements.CheckCanShowAdsByImpressionsNumber(_placement)
            ? StartRoutine(Placements.WaitForNextShow(_placement, CheckShow))
            : null;
    }
}
