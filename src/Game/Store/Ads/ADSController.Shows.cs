namespace Velmora.Game;

/// <summary>From the start of a video to its end.</summary>
public sealed partial class ADSController
{
    /// <summary>Seconds in which the spins of a watched video come and land. An answer that was lost holds nothing up for longer.</summary>
    private const double LongestFlight = 10;

    private ClickSender currentClickSender;
    private bool _isShowing;
    private double _spinsDueUntil;

    /// <summary>Who began to watch; a new session has another one, and nothing in it waits for this video.</summary>
    private Account? _viewer;

    /// <summary>The video was watched to its reward.</summary>
    public event Action<ClickSender>? OnWatchVideoSuccess;

    public event Action<ClickSender>? OnWatchVideoFailed;

    /// <summary>The video is over, watched or not.</summary>
    public event Action<ClickSender>? OnWatchVideoClosed;

    private static RewardedVideos IronSource => core.Stage.Device.Videos(IronSourceWrapper.NetworkName);

    /// <summary>A video covers the game.</summary>
    public bool IsShowing => _isShowing;

    /// <summary>
    /// A video brings spins to the machine: from the tap on it until they have flown to the counter, which stands still meanwhile.
    /// </summary>
    public bool isSpinFromADS =>
        currentClickSender == ClickSender.ExtraSpin
        && _viewer == GameManager.account
        && (_isShowing || core.Stage.Clock.Now < _spinsDueUntil);

    public ClickSender GetPlacementTypeForAnalytics() => currentClickSender;

    /// <summary>Whatever happens, exactly one of closed and failed follows.</summary>
    public void ShowVideo(IAdsSource? source, ClickSender sender, string placementName)
    {
        currentClickSender = sender;
        _isShowing = true;
        _viewer = GameManager.account;
        if (source is null)
        {
            Log.Error("NO VIDEOS FOUND IN BOTH SORCES!!!");
            Messages.Send(MsgName.COINS_ADS_SET_CLICKED, false);
            Fail();
            return;
        }

        AudioController.Instance?.StopAllSounds(true);
        ShowLoadingCirclePopup(true);
        source.ShowVideo(sender, placementName);
    }

    /// <summary>The spins have landed, or the server has paid none.</summary>
    public void SettleSpins() => _spinsDueUntil = 0;

    /// <summary>The waiting popup until the network's video covers it.</summary>
    public void ShowLoadingCirclePopup(bool show) =>
        Messages.Send(show ? MsgName.OPEN_CORE_POPUP : MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);

    public void ShowAdsLoadingFailedPopup() => Messages.Send(
        MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = new ADSLoadingFailState() });

    private void Listen()
    {
        GuruTraff.VideoReceiveReward += RewardFromGuruTraff;
        GuruTraff.VideoWindowDidClose += End;
        GuruTraff.VideoDidDismiss += End;
        GuruTraff.VideoDidFailToLoad += FailToLoad;
        IronSource.Rewarded += Reward;
        IronSource.Closed += End;
        IronSource.ShowFailed += FailToShow;
        IronSource.Opened += HideWaiting;
        Net.Event.registerOut(Events.ENTITYNET_onReloginBaseappSuccessfully, this, () => placementsManager.ClaimWatchedVideo());
    }

    private void StopListening()
    {
        GuruTraff.VideoReceiveReward -= RewardFromGuruTraff;
        GuruTraff.VideoWindowDidClose -= End;
        GuruTraff.VideoDidDismiss -= End;
        GuruTraff.VideoDidFailToLoad -= FailToLoad;
        IronSource.Rewarded -= Reward;
        IronSource.Closed -= End;
        IronSource.ShowFailed -= FailToShow;
        IronSource.Opened -= HideWaiting;
    }

    private void HideWaiting(string placement) => ShowLoadingCirclePopup(false);

    private void RewardFromGuruTraff(string placement)
    {
        Reward(placement);
        _guruTraffWrapper!.Cache(placement);
    }

    private void Reward(string placement)
    {
        core.localStorage?.user?.clickedOnCloseAdsButton = true;
        _spinsDueUntil = core.Stage.Clock.Now + LongestFlight;
        OnWatchVideoSuccess?.Invoke(currentClickSender);
    }

    /// <summary>A network may report the end twice, as closed and as dismissed.</summary>
    private void End(string placement)
    {
        if (!_isShowing)
        {
            return;
        }

        _isShowing = false;
        _guruTraffWrapper!.CacheVideo(DEFAULT_PLACEMENT);
        AudioController.Instance?.StopAllSounds(false);
        ShowLoadingCirclePopup(false);
        if (core.IsLogedInToGameServer())
        {
            // While the line is broken, the reward is claimed once it is back.
            if (!core.IsReconnectToBaseServer())
            {
                if (GameManager.account == _viewer)
                {
                    placementsManager.SetFinishWatchAdsData();
                }
                else
                {
                    placementsManager.CheckAdsRewardAfterReconnect();
                }
            }

            OnWatchVideoClosed?.Invoke(currentClickSender);
            return;
        }

        OnWatchVideoFailed = OnWatchVideoClosed = null;
        if (core.localStorage?.user is { } user)
        {
            placementsManager.SetPlacementShowADSData(user.lastShowedPlacement);
            placementsManager.ResetPlacementsAfterReconnect();
        }

        canShowAdsElements = false;
    }

    private void FailToShow(string placement, int code, string description)
    {
        Log.Error($"VideoDidFailToLoad: {code} {description}");
        Fail();
    }

    /// <summary>Outside a show it only means that there is no video yet.</summary>
    private void FailToLoad(string placement, AdError error)
    {
        if (_isShowing)
        {
            Log.Error($"VideoDidFailToLoad: {(int)error} {error}");
            Fail();
        }
    }

    private void Fail()
    {
        _isShowing = false;
        AudioController.Instance?.StopAllSounds(false);
        ShowLoadingCirclePopup(false);
        OnWatchVideoFailed?.Invoke(currentClickSender);
        _guruTraffWrapper?.CacheVideo(DEFAULT_PLACEMENT);
        if (core.IsLogedInToGameServer())
        {
            ShowAdsLoadingFailedPopup();
        }
    }
}
