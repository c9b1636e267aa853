namespace Velmora.Game;

/// <summary>Which special offers the player sees now. The last pick of a regular offer also tells when that offer ends.</summary>
public sealed partial class GameSettings
{
    /// <summary>Seconds by which a regular offer comes before the end of the one before it: a countdown that ends finds it.</summary>
    private const int TurnOverlap = 2;

    private IEnumerable<SpecialOffer> FirstTimeOffers => special_offers.Where(offer => offer.so_type == SpecialOfferType.FirstTime);

    /// <summary>The player has logged in.</summary>
    public void UpdateOffers()
    {
        GameManager.account?.reqServerTime();
        UpdateFirstTimeOffer();
    }

    /// <summary>The first-time offer runs from the moment the player first saw it.</summary>
    public void UpdateFirstTimeOffer()
    {
        if (GameManager.account is not { so_first_time_last_time: not 0 } account)
        {
            return;
        }

        foreach (var offer in FirstTimeOffers)
        {
            offer.time = account.so_first_time_last_time;
        }
    }

    /// <summary>The offers for the player's level.</summary>
    public List<SpecialOffer> GetCurrentSegmentOffers() => special_offers.FindAll(IsForLevel);

    /// <summary>What the hint about the last spins sells.</summary>
    public SpecialOffer? GetSpinsOffer() => special_offers.Find(offer => offer.so_type == SpecialOfferType.Spins);

    /// <summary>The one offer that stands for all others.</summary>
    public SpecialOffer? GetCurrentOffer()
    {
        if (GameManager.account is null)
        {
            return null;
        }

        if (GetActiveEventsByType(GameEventType.SpecialOffer) is not { } running)
        {
            return GetFirstTimeSpecialOffer([.. FirstTimeOffers]);
        }

        var candidates = Candidates(running).FindAll(offer => !IsFirstTimeOver(offer) && !IsComplete(offer));
        return candidates.FirstOrDefault()?.so_type switch
        {
            SpecialOfferType.FirstTime => GetFirstTimeSpecialOffer(candidates),
            SpecialOfferType.MothersDay => GetMotherDaySpecialOffer(candidates.FindAll(IsForLevel)),
            SpecialOfferType.Dynamic => GetDynamicSpecialOffer(candidates.FindAll(IsForLevel)),
            _ => RegularOffer(),
        };
    }

    /// <summary>Several special offers are open to the player now.</summary>
    public bool IsChainOfSpacialOffers() => Chain().Count > 1;

    /// <summary>All offers open to the player, the most important first; empty when there is none.</summary>
    public List<SpecialOffer> GetCurrentChainOffers() =>
        Chain() is { Count: > 0 } chain ? chain : GetCurrentOffer() is { } offer ? [offer] : [];

    public SpecialOffer? GetFirstTimeSpecialOffer(List<SpecialOffer> curentSegmentOffers)
    {
        var account = GameManager.account!;
        return account.so_first_time_buy_time == 0
            && curentSegmentOffers.Find(offer => offer.so_type == SpecialOfferType.FirstTime) is { } first
            && account.so_first_time_last_time + first.time_delay > account.getServerTime()
                ? first
                : RegularOffer();
    }

    public SpecialOffer? GetMotherDaySpecialOffer(List<SpecialOffer> curentSegmentOffers) =>
        FirstOrRegular(curentSegmentOffers, SpecialOfferType.MothersDay);

    public SpecialOffer? GetDynamicSpecialOffer(List<SpecialOffer> curentSegmentOffers) =>
        FirstOrRegular(curentSegmentOffers, SpecialOfferType.Dynamic);

    /// <summary>
    /// The regular offers take turns, and each purchase starts the round anew behind the offer that was bought.
    /// </summary>
    public SpecialOffer? GetRegularSpecialOffer(List<SpecialOffer> curentSegmentOffers)
    {
        hjbzsfgvbki = 0;
        var account = GameManager.account!;
        var regular = curentSegmentOffers.FindAll(offer => offer.so_type == SpecialOfferType.Regular);
        var bought = regular.FindIndex(offer => offer.priority == account.so_last_regular_priority);
        if (bought < 0)
        {
            return regular.FirstOrDefault();
        }

        var next = regular[Math.Min(bought + 1, regular.Count - 1)];
        var passed = (long)account.getServerTime() - (long)account.so_regular_buy_time;
        return (long)next.time_delay - TurnOverlap > passed
            ? next
            : GetAvailableSOPririty(next.priority, passed, -TurnOverlap);
    }

    /// <summary>Goes down the priorities to the offer whose turn it is; the last one stays for good.</summary>
    /// <param name="serv_time">Seconds since the purchase.</param>
    /// <param name="time">Seconds taken by the offers before.</param>
    public SpecialOffer? GetAvailableSOPririty(int priority, long serv_time, long time)
    {
        for (; ; priority--)
        {
            if (special_offers.Find(o => o.so_type == SpecialOfferType.Regular && o.priority == priority && IsForLevel(o)) is { } offer)
            {
                if (time + (long)offer.time_delay >= serv_time || priority == 1)
                {
                    hjbzsfgvbki = time + TurnOverlap;
                    return offer;
                }

                time += (long)offer.time_delay;
            }

            if (priority <= 1)
            {
                Log.Error("!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!");
                return null;
            }
        }
    }

    /// <summary>Without those that show the same as an offer before them.</summary>
    public static List<SpecialOffer> RemoveDuplicatesOffersByAssetName(List<SpecialOffer> items) => [.. items.DistinctBy(offer => offer.asset_name)];

    /// <summary>
    /// When an offer ends, by the server's clock; null when its event is over. Of a regular offer it is only true until the next pick.
    /// </summary>
    public long? GetEnd(SpecialOffer offer) => offer.so_type switch
    {
        SpecialOfferType.FirstTime => (long)(offer.time + offer.time_delay),
        SpecialOfferType.Regular => (long)(GameManager.account!.so_regular_buy_time + offer.time_delay) + hjbzsfgvbki,
        _ => GetActiveEventsByType(GameEventType.SpecialOffer)?.Find(running => running.event_key == offer.event_key)?.end_time,
    };

    private static bool IsForLevel(SpecialOffer offer)
    {
        var level = GameManager.account!.level + 1;
        return offer.level_min <= level && level <= offer.level_max;
    }

    private static bool IsComplete(SpecialOffer offer) => GameManager.account!.CheckBitStorageComplete(offer.complete_slot, offer.complete_mask);

    /// <summary>The period of the first-time offer has begun and is over.</summary>
    private static bool IsFirstTimeOver(SpecialOffer offer) =>
        offer.so_type == SpecialOfferType.FirstTime
        && GameManager.account is { so_first_time_last_time: not 0 } account
        && account.so_first_time_last_time + offer.time_delay <= account.getServerTime();

    private SpecialOffer? RegularOffer() => GetRegularSpecialOffer(GetCurrentSegmentOffers());

    private SpecialOffer? FirstOrRegular(List<SpecialOffer> offers, SpecialOfferType type) =>
        offers.FirstOrDefault() is { } first && first.so_type == type ? first : RegularOffer();

    /// <summary>The offers of the running events and those for newcomers, the most important first.</summary>
    private List<SpecialOffer> Candidates(List<GameEvent> running) =>
    [
        .. running.SelectMany(entry => special_offers.Where(offer => offer.event_key == entry.event_key))
            .Concat(FirstTimeOffers)
            .OrderByDescending(offer => offer.priority),
    ];

    /// <summary>Empty outside events. A level that the player has passed does not take an offer out.</summary>
    private List<SpecialOffer> Chain()
    {
        if (GetActiveEventsByType(GameEventType.SpecialOffer) is not { } running)
        {
            return [];
        }

        var level = GameManager.account!.level + 1;
        var offers = Candidates(running).FindAll(offer =>
            offer.so_type is not (SpecialOfferType.Regular or SpecialOfferType.Spins) && !IsComplete(offer) && offer.level_min <= level);
        return RemoveDuplicatesOffersByAssetName(offers).FindAll(offer => !IsFirstTimeOver(offer));
    }
}
