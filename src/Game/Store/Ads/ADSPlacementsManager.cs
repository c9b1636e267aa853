namespace Velmora.Game;

/// <summary>
/// The places where the game offers videos: whether one may show now, through which network, and what it pays.
/// Who needs the parts of <see cref="GetOfferedSource"/> asks in its order: the network decides about the caps.
/// </summary>
public sealed partial class ADSPlacementsManager
{
    private const int MostSpinsForExitOffer = 4;

    private readonly ADSPlacement[] placements = [.. Enum.GetValues<PlacementType>().Select(type => new ADSPlacement(type))];
    private ADSController _controller = null!;
    private GameManager? _gameManager;

    private static Account? Player => GameManager.account;

    private static GameSettings Settings => GameManager.gameSettings ?? throw new InvalidOperationException("Adverts need the settings.");

    private static LocalStorage Storage => Core.Instance.localStorage!;

    private static long Now => (long)(Player?.getServerTime() ?? (ulong)DateTimeUtils.GetCurrentTime());

    public void Init(ADSController controller) => _controller = controller;

    public void SetManager(GameManager gameManager) => _gameManager = gameManager;

    public UserTrafficType GetUserTrafficType() =>
        Storage.user is { isRichTraffic: true } ? UserTrafficType.expensive : UserTrafficType.cheap;

    /// <summary>Of the more valuable players, those count as payers who paid lately, or are new.</summary>
    public UserPayerType GetUserPayerType(UserTrafficType traffic)
    {
        var hasPaid = Player is { analytics_deposit_counter: not 0 };
        var isPayer = traffic == UserTrafficType.cheap ? hasPaid
            : hasPaid ? GetDaysAfterLastPurchase() < Settings.ad_days_after_last_purchase
            : GetDaysAfterRegistration() < Settings.ad_max_days_after_registration;
        return isPayer ? UserPayerType.payer : UserPayerType.not_payer;
    }

    public int GetDaysAfterLastPurchase() => DaysSince(Player?.last_purchase_time ?? 0);

    public int GetDaysAfterRegistration() => DaysSince(Player?.time_of_registration ?? 0);

    public AdvertisingNetworkType GetPlacementNetworkType(PlacementType placement) => placements[(int)placement].lastNetworkType;

    /// <summary>The network that would show a video now; null when none has one.</summary>
    public IAdsSource? GetPlacementSource(PlacementType placement)
    {
        var chosen = placements[(int)placement];
        if (chosen.isReadyForShow)
        {
            return _controller.GetAdsSourceByType(chosen.lastNetworkType);
        }

        if (_controller.GetCurrentAvailableSource(placement) is not { } source)
        {
            return null;
        }

        chosen.lastNetworkType = source is IronSourceWrapper ? AdvertisingNetworkType.iron_source : AdvertisingNetworkType.guru;
        chosen.isReadyForShow = true;
        return source;
    }

    /// <summary>The network whose video can be offered now; null when there is none, or its time has not come.</summary>
    public IAdsSource? GetOfferedSource(PlacementType placement) =>
        _controller.canShowAdsElements && GetPlacementSource(placement) is { } source && CheckCanShowPlacement(placement) ? source : null;

    public bool CheckCanShowPlacement(PlacementType placement) =>
        _controller.canShowAdsElements && CheckCanShowAdsByImpressionsNumber(placement) && CheckCanShowAdsByTime(GetTimeToNextShowADS(placement));

    public bool CheckCanShowAdsByImpressionsNumber(PlacementType placement) =>
        CheckNetworkAvailableForPlacement(GetPlacementNetworkType(placement), placement);

    public bool CheckCanShowAdsByTime(long nextShowTime) => nextShowTime == 0 || nextShowTime < Now;

    public bool CheckFirstShowInDayForPlacement(PlacementType placement) =>
        Enum.GetValues<AdvertisingNetworkType>().All(network => Record(placement, network).impressionsNumber == 0);

    public bool CheckNetworkAvailableForPlacement(AdvertisingNetworkType network, PlacementType placement) =>
        Record(placement, network).impressionsNumber < Row(placement, network).ads_per_day;

    /// <summary>
    /// Server time from which the placement may be offered again; 0 for at once. The wait is kept with one network, but the server
    /// pays by the placement: whichever network comes next, the player waits it out.
    /// </summary>
    public long GetTimeToNextShowADS(PlacementType placement) =>
        Storage.user?.placements.Where(record => record.placementType == placement).Select(record => record.nextShowTime).DefaultIfEmpty().Max() ?? 0;

    public UReward GetADSReward(PlacementType placement) => Row(placement).ureward;

    /// <summary>By this the server knows what a watched video pays.</summary>
    public byte GetPlacementID(PlacementType placement) => (byte)Row(placement).id;

    /// <summary>The next question chooses a network again.</summary>
    public void SetPlacementToCompleteShow(PlacementType placement) => placements[(int)placement].isReadyForShow = false;

    /// <summary>A video is over: it counts, and the network that shows the next one keeps the wait.</summary>
    public void SetPlacementShowADSData(PlacementType placement)
    {
        Record(placement, GetPlacementNetworkType(placement)).impressionsNumber++;
        SetPlacementToCompleteShow(placement);
        if (GetPlacementSource(placement) is not null)
        {
            Record(placement, GetPlacementNetworkType(placement)).nextShowTime = (int)(Now + Row(placement).cooldown);
        }
    }

    /// <summary>For a routine of whoever offers the placement.</summary>
    public IEnumerator<Wait> WaitForNextShow(PlacementType placement, Action canShow)
    {
        var next = GetTimeToNextShowADS(placement);
        while (!CheckCanShowAdsByTime(next))
        {
            yield return Wait.RealSeconds(1);
        }

        canShow();
    }

    /// <summary>The player could not pay for a building: if he still cannot pay for any, he is offered a video.</summary>
    public void CheckOutOfCoinsADS()
    {
        if (_gameManager?.windowsManager?.gameHintsManager.CheckOutOnCoins() == true)
        {
            OfferFreeCoins(PlacementType.out_of_coins_placement);
        }
    }

    /// <summary>The player has left the store: one who is short of everything is offered a video.</summary>
    public void CheckExitFromShopADS()
    {
        if (Player is { spins: <= MostSpinsForExitOffer } || _gameManager?.windowsManager?.gameHintsManager.NeedsCoins == true)
        {
            OfferFreeCoins(PlacementType.exit_from_the_shop_placement);
        }
    }

    /// <summary>Offers coins for a video, when the placement has one and may show it now.</summary>
    public void OfferFreeCoins(PlacementType placement)
    {
        if (GetOfferedSource(placement) is { } source)
        {
            Messages.SendImmidiatly(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.FreeCoinsPopup, new FreeCoinsPopupData(source, placement), true);
        }
    }

    private static int DaysSince(ulong time) => unchecked((int)(Now - (long)time)) / DateTimeUtils.SECONDS_IN_DAY;

    private AdPlacement Row(PlacementType placement) => Row(placement, GetPlacementNetworkType(placement));

    private AdPlacement Row(PlacementType placement, AdvertisingNetworkType network)
    {
        var traffic = GetUserTrafficType();
        return Settings.GetPlacement(placement, network, traffic, GetUserPayerType(traffic));
    }

    private PlacementData Record(PlacementType placement, AdvertisingNetworkType network)
    {
        var traffic = GetUserTrafficType();
        return Storage.GetPlacement(placement, network, traffic, GetUserPayerType(traffic));
    }
}
