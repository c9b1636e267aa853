/*
 * Opens a chosen popup outside its usual course by first making up the state and data it needs.
 * All lists the popups that have a tournament kind, an offer or a template. Open lets Prepare
 * change the session's settings and account, then takes the first way that fits: tournament,
 * special offer, notification, popup with data, or plain popup. KindOf, OfferOf and DataOf make
 * that choice by returning null where they don't apply. The changes are made to the live session
 * objects and are not undone when the popup closes.
 */
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>Opens any popup of a session; what usually brings one about is made up.</summary>
public static class SamplePopups
{
    public static TRewardElement Coins { get; } = new() { type = ERewardElementType.coins, amount = 2_450_000 };

    public static TRewardElement Spins { get; } = new() { type = ERewardElementType.spins, amount = 25 };

    public static TRewardElement Potion { get; } = new() { type = ERewardElementType.helpers_food, id1 = 1, amount = 2 };

    public static TRewardElement Statue { get; } = new() { type = ERewardElementType.collections_card, id1 = 2, id2 = 9, amount = 1 };

    /// <summary>
    /// Has to be loaded before All is walked as well as before Open, since OfferOf searches it for
    /// offers.
    /// </summary>
    private static GameSettings Settings => GameManager.gameSettings!;

    private static Account Account => GameManager.account!;

    /// <summary>All that the game has.</summary>
    public static IEnumerable<GameUIEnum> All(Stage stage) => Enum.GetValues<GameUIEnum>().Where(popup =>
        KindOf(popup) is not null || OfferOf(popup) is not null || stage.Assets.FindTemplate($"GameUIPrefabs/{popup}") is not null);

    public static void Open(GameManager game, GameUIEnum popup)
    {
        var manager = game.uiManager!;
        // Comes first because the steps below read what it sets up: DataOf, for one, finds the
        // fuel bar event that Begin has just put in.
        Prepare(popup);
        if (popup is GameUIEnum.CompleteIslandEventRewardPopup or GameUIEnum.CompleteIslandEventTimeUpPopup)
        {
            // It notes which island the others are about.
            manager.OpenPopup(GameUIEnum.CompleteIslandEventInfoPopup, autoOpen: false);
            // Only its note was wanted, so it goes before the asked-for popup opens.
            manager.DestroyPopup(GameUIEnum.CompleteIslandEventInfoPopup);
        }

        if (KindOf(popup) is { } kind)
        {
            // Without a current tournament the type may be 0; it is raised to 1 here.
            manager.OpenTournamentPopup(popup, kind, Math.Max(1, Account.current_tournament_type));
        }
        else if (OfferOf(popup) is { } offer)
        {
            // Dates the offer from now, on the entry in the settings itself.
            offer.time = Account.getServerTime();
            manager.ShowSpecialOffer(offer, autoOpen: false);
        }
        else if (popup == GameUIEnum.NotificationElement)
        {
            game.SpawnSupportGiftNotification();
        }
        else if (DataOf(game, popup) is { } data)
        {
            manager.OpenPopupWithParameters(popup, data, autoOpen: false);
        }
        else
        {
            manager.OpenPopup(popup, autoOpen: false);
            if (popup == GameUIEnum.SendStatuesPopup)
            {
                // This popup gets its content through SetData, so it must be open before it can be
                // found and filled.
                manager.GetRoot().GetInChildren<SendStatuesPopup>()!.SetData(0, [new(0, 1)]);
            }
        }
    }

    /// <summary>Lets the live events of a kind run for some days on this side alone: enough to look at.</summary>
    public static void Begin(GameEventType type)
    {
        var now = (long)Account.getServerTime();
        // The array is needed: inserting into the list while the query still walks it would throw.
        // A type without any entry in the settings gives no keys, and nothing is begun.
        foreach (var key in Settings.events.Where(entry => entry.type == type).Select(entry => entry.event_key).Distinct().ToArray())
        {
            // Put at the front, so that a search by type meets it before the real entries. Keys A
            // and B leave B, A and then the rest. It started a second ago, so it already runs, and
            // 400000 seconds are a little over four and a half days.
            Settings.events.Insert(0, new GameEvent { id = 9999, type = type, event_key = key, start_time = now - 1, end_time = now + 400_000 });
        }
    }

    public static TReward Goods(params TRewardElement[] goods) => Reward(SettingRewardType.store, ERewardSubType.None, goods);

    /// <summary>
    /// Differs from Goods in its Epic subtype and in letting the caller name the reason.
    /// </summary>
    public static TReward Capsule(SettingRewardType reason, params TRewardElement[] goods) => Reward(reason, ERewardSubType.Epic, goods);

    private static TReward Reward(SettingRewardType reason, ERewardSubType capsule, TRewardElement[] goods)
    {
        var reward = new TReward { type = reason, subType = capsule };
        reward.elements.AddRange(goods);
        return reward;
    }

    private static TournamentPopupType? KindOf(GameUIEnum popup) => popup switch
    {
        GameUIEnum.TournamentEventPopup => TournamentPopupType.Event,
        GameUIEnum.TournamentJoinPopup => TournamentPopupType.JoinEvent,
        GameUIEnum.TournamentPlayNowPopup => TournamentPopupType.PlayNow,
        GameUIEnum.TournamentInfoPopup => TournamentPopupType.LeaderBoardInfo,
        GameUIEnum.TournamentLeaderboardPopup => TournamentPopupType.LeaderBoard,
        GameUIEnum.TournamentRewardPopup => TournamentPopupType.Winner,
        _ => null,
    };

    /// <summary>
    /// Null also when the settings hold no offer of the type. All then lists the popup only if it
    /// has a template, and Open goes on to the ways after this one.
    /// </summary>
    private static SpecialOffer? OfferOf(GameUIEnum popup)
    {
        SpecialOfferType? type = popup switch
        {
            GameUIEnum.SpecialOfferPopup => SpecialOfferType.Regular,
            GameUIEnum.SpecialOfferOneTimePopup => SpecialOfferType.FirstTime,
            GameUIEnum.SpecialOfferMothersDayPopup => SpecialOfferType.MothersDay,
            GameUIEnum.SpecialOfferDynamicPopup => SpecialOfferType.Dynamic,
            _ => null,
        };
        return Settings.special_offers.Find(offer => offer.so_type == type);
    }

    private static void Prepare(GameUIEnum popup)
    {
        switch (popup)
        {
            case GameUIEnum.StoreCouponPopup:
                // Lifts the lower level bound from all coupons, so that a player of low level gets
                // to see them too.
                Settings.coupons.ForEach(coupon => coupon.level_min = 0);
                Begin(GameEventType.Coupon);
                break;
            case GameUIEnum.FuelbarEventPopup:
                Begin(GameEventType.FuelBar);
                break;
            case GameUIEnum.CompleteIslandEventInfoPopup or GameUIEnum.CompleteIslandEventRewardPopup or GameUIEnum.CompleteIslandEventTimeUpPopup:
                Begin(GameEventType.Island);
                break;
            // Covers whatever the enum declares between these two, so its order matters: a popup
            // added or moved between them begins the offers as well.
            case >= GameUIEnum.SpecialOfferOneTimePopup and <= GameUIEnum.SpecialOfferPopup:
                Begin(GameEventType.SpecialOffer);
                break;
            case GameUIEnum.TournamentRewardPopup:
                Account.onReqOldTournamentPlaceByID(1);
                break;
            case GameUIEnum.SupportRewardPopup:
                // Added anew each time the popup is opened; the friend events below pile up in the
                // same way.
                Account.supportGifts.Add(new Account.SupportGiftElement(1, new TReward { subType = ERewardSubType.Tembric }));
                break;
            case GameUIEnum.FriendRequestPopup:
                Account.events.Add(new Account.TEvent { event_id = 998, event_type = EEventType.friend_list_invite, user_dbID = 16, server_time = Account.getServerTime() });
                break;
            case GameUIEnum.AddFriendsNewFriendPopup:
                Core.Instance.referrerId = "16";
                break;
            case GameUIEnum.AddFriendsRewardPopup:
                Account.events.Add(new Account.TEvent { event_id = 999, event_type = EEventType.refferal_gift, user_dbID = 26, server_time = Account.getServerTime() });
                break;
            case GameUIEnum.NewHelperPopup:
                // Puts a changed copy in the first place and leaves the other helpers alone. The
                // account must have at least one.
                Account.helpers[0] = Account.helpers[0] with { status = 1 };
                break;
        }
    }

    /// <summary>
    /// Null sends Open to the plain OpenPopup, without parameters.
    /// </summary>
    private static IPopupData? DataOf(GameManager game, GameUIEnum popup)
    {
        var store = game.windowsManager?.store;
        // An arm with a when clause applies only if its source, event or offer is found. Otherwise
        // the popup falls through to null and opens without data, as FreeCoinsPopup does when its
        // placement has no source.
        return popup switch
        {
            GameUIEnum.BackToOldWorldsPopup => new BackToOldWorldsData(0, 0, _ => { }),
            GameUIEnum.CollectionsInfoPopup => new CollectionsInfoPanelType(CollectionsWindow.CollectionPanels.Statues),
            GameUIEnum.CompletePopup => new CompletePopupData(CompleteState.LOCATION, Capsule(SettingRewardType.location_complete, Coins)),
            GameUIEnum.CouponAfterPourchase => new CouponPurchaseRewardData([Goods(Coins)]),
            GameUIEnum.FreeCoinsPopup when Core.Instance.ADSController.placementsManager.GetPlacementSource(PlacementType.out_of_coins_placement) is { } source =>
                new FreeCoinsPopupData(source, PlacementType.out_of_coins_placement),
            GameUIEnum.FuelbarEventPopup when Settings.events.Find(entry => entry.type == GameEventType.FuelBar) is { } running =>
                new FuelBarEventPopupData(running, Settings.FuelBarOf(running)!),
            GameUIEnum.GiftRewardPopup => new GiftRewardData(Goods(Coins, Spins, Potion), 3),
            GameUIEnum.OutOfCoinsPopup => new OutOfCoinsData(store?.FirstSpinsOffer, isCoins: false, FromWhwre.Slots),
            GameUIEnum.RaidBigRewardPopup or GameUIEnum.RaidRegularRewardPopup => new AttackRewardData(2_450_000),
            GameUIEnum.RewardBaseElementsPopup => new RewardBaseElementsData([Goods(Coins), Goods(Spins)], null),
            GameUIEnum.RewardGiftStatuesPopup => new RewardData(Goods(Statue)),
            GameUIEnum.RewardPopup => new RewardData(Capsule(SettingRewardType.from_gift, Coins, Spins, Statue, Potion)),
            GameUIEnum.RewardPotionPopup => new PotionRewardData([Goods(Potion)]),
            GameUIEnum.SlotFuelBarRewardPopup => new FuelBarRewardData(Goods(Spins)),
            GameUIEnum.SpecialOfferSpinsPopup when Settings.GetSpinsOffer() is { } offer => new SpinsPopupData(offer),
            GameUIEnum.SuccessfulSendPopup => new SuccessfullSendData(SendType.TransactionSuccessful),
            GameUIEnum.WelcomeBackPopup => new WelcomeBackPopupData(-1, new UReward { coins = 400, spins = 40 }, isPushGift: true),
            _ => null,
        };
    }
}
