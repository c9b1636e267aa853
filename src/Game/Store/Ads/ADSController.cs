namespace Velmora.Game;

/// <summary>Rewarded videos: chooses the network, shows its video, and tells the offers how it ended.</summary>
public sealed partial class ADSController : AppTaskBase
{
    private const string DEFAULT_PLACEMENT = "default";

    private GuruTraffWrapper? _guruTraffWrapper;
    private IronSourceWrapper? _ironSorceWrapper;

    public event Action? OnUpdateADSData;

    public ADSPlacementsManager placementsManager { get; } = new();

    /// <summary>By this the advertising networks know the player.</summary>
    public string advertisingID { get; private set; } = "";

    /// <summary>The buttons of adverts stay hidden until the player's segment is known.</summary>
    public bool canShowAdsElements { get; set; }

    public void SubscribePlacementToUpdate(IAdsElement element)
    {
        UnsubscribePlacementToUpdate(element);
        OnUpdateADSData += element.UpdateData;
    }

    public void UnsubscribePlacementToUpdate(IAdsElement element) => OnUpdateADSData -= element.UpdateData;

    public void UpdateADSData() => OnUpdateADSData?.Invoke();

    /// <summary>A new day, or the caller's wish, lets every placement show again.</summary>
    public void ResetPlacementsImpressionsNumber(bool force)
    {
        if (core.localStorage?.user is { } user && GameManager.account is { } account && (force || user.lastAdvertisingDay < account.getServerDay()))
        {
            user.lastAdvertisingDay = account.getServerDay();
            core.localStorage.ResetPlacementsImpressionsNumber();
        }
    }

    public IAdsSource GetAdsSourceByType(AdvertisingNetworkType network) =>
        network == AdvertisingNetworkType.iron_source ? _ironSorceWrapper! : _guruTraffWrapper!;

    /// <summary>
    /// The first network, in the order that the settings or chance decide, that has a video and is under its cap; null when none is.
    /// </summary>
    public IAdsSource? GetCurrentAvailableSource(PlacementType placement)
    {
        var first = NetworkToTryFirst(placement);
        var second = first == AdvertisingNetworkType.guru ? AdvertisingNetworkType.iron_source : AdvertisingNetworkType.guru;
        return IsAvailable(first) ? GetAdsSourceByType(first) : IsAvailable(second) ? GetAdsSourceByType(second) : null;

        bool IsAvailable(AdvertisingNetworkType network) =>
            state == State.ended
            && GetAdsSourceByType(network).IsReadyVideo(DEFAULT_PLACEMENT)
            && placementsManager.CheckNetworkAvailableForPlacement(network, placement);
    }

    public override void Close()
    {
        StopListening();
        OnWatchVideoSuccess = OnWatchVideoFailed = OnWatchVideoClosed = null;
        OnUpdateADSData = null;
        _ironSorceWrapper?.Close();
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            InitADS();
        }
    }

    private void InitADS()
    {
        if (_guruTraffWrapper is null)
        {
            _guruTraffWrapper = new GuruTraffWrapper();
            _ironSorceWrapper = new IronSourceWrapper();
            Listen();
            _guruTraffWrapper.CacheVideo(DEFAULT_PLACEMENT);
            _ironSorceWrapper.Init();
            placementsManager.Init(this);
        }

        advertisingID = core.Stage.Device.Facts.AdvertisingId;
        state = State.ended;
    }

    /// <summary>The day begins with the network that the settings prefer; afterwards chance decides.</summary>
    private AdvertisingNetworkType NetworkToTryFirst(PlacementType placement)
    {
        var settings = GameManager.gameSettings!;
        if (placementsManager.CheckFirstShowInDayForPlacement(placement))
        {
            return settings.GetPriorityNetworkForPlacement(placement);
        }

        var chance = settings.GetPlacementNetworkChance(placement, AdvertisingNetworkType.guru);
        return chance != 0 && chance >= Random.Shared.Next(101) ? AdvertisingNetworkType.guru : AdvertisingNetworkType.iron_source;
    }
}
