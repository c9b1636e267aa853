/*
 * Receives the server's reward events and decides by type how each is shown: by a popup message,
 * flying coins or spins, the waiting queue, or a call to the feature concerned. The constructor
 * registers both handlers; DrawReward counts new cards and then switches on the type. Popups go
 * out through Send, work that must not disturb a tutorial goes through CheckFUEIsPlaying, and
 * HoldBackSpins keeps the spin counter low until a flight or popup has shown the win. HUD, windows
 * and map may be missing when an event arrives, so each branch has to cope with null.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// Brings every reward that the server grants to the screen: to its popup, to an animation, or to the feature that shows it.
/// The calendar, the tournaments' places and the island bonus listen for theirs themselves.
/// </summary>
public sealed partial class RewardsManager
{
    /// <summary>
    /// Used for coins and for spins that fly to the menu, whatever the amount; the flight to the
    /// machine gets the amount itself.
    /// </summary>
    private const int FlyingPieces = 5;

    /// <summary>More in one reward add nothing to the badge: a wild amount must not hold up the game.</summary>
    private const int MostNewCards = 99;

    private static readonly Vector2 Right = new(1, 0);

    private readonly GameManager _gameManager;

    public RewardsManager(GameManager gameManager)
    {
        // Set before the handlers are registered, because they read it.
        _gameManager = gameManager;
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARD, gameManager, DrawReward);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARDLIST, gameManager, DrawRewardList);
    }

    /// <summary>The fuel bar's last reward shows; the reels wait.</summary>
    public bool IsFuelReward => !_gameManager.turns.May(Act.Reels);

    /// <summary>The daily bonus shows what was bought by itself.</summary>
    public bool DailyBonusIsOpen { get; set; }

    /// <summary>Every location of the game is finished.</summary>
    public bool isCompleteAllLocations { get; private set; }

    private bool IsOnSlot => _gameManager.windowsManager?.currentState == WindowsManager.States.Slot;

    /// <summary>
    /// Null as long as the windows manager or its slots window is missing, so callers need another
    /// way or have to give up.
    /// </summary>
    private SlotsWindow? Slots => _gameManager.windowsManager?.slotsWindow;

    public void DrawReward(TReward reward)
    {
        // Stands before the switch so that new cards reach the badge for types that other screens
        // show, too.
        CountCards(reward);
        switch (reward.type)
        {
            case SettingRewardType.from_gift:
            case SettingRewardType.puzzle_complete:
            case SettingRewardType.statues_pack_complete:
            case SettingRewardType.reward_type_reward_link:
                OpenCapsule(new RewardData(reward));
                break;
            case SettingRewardType.from_gift_statues:
                Send(GameUIEnum.RewardGiftStatuesPopup, new RewardData(reward));
                break;
            case SettingRewardType.location_complete:
                // This and the map's notifications are done at once, since the sequence started
                // below waits at least 2.5 seconds before it opens anything.
                SetCompleteAllLocations();
                _gameManager.hudManager?.notificationController?.SetWorlds();
                _gameManager.Start(CompleteLocation(reward));
                break;
            case SettingRewardType.world_complete:
                _gameManager.mapWindow?.SetWorldCompleteReward(reward);
                break;
            case SettingRewardType.fuel_bar:
                DrawFuelBar(reward);
                break;
            case SettingRewardType.fuel_bar_end:
                DrawFuelBarEnd(reward);
                break;
            case SettingRewardType.store:
                DrawPurchase(reward);
                break;
            case SettingRewardType.video_ads:
                Core.Instance.ADSController.placementsManager.OnRewardAction(reward);
                break;
            case SettingRewardType.upgrade_bundles:
                if (reward.elements is [{ type: ERewardElementType.spins } spins, ..])
                {
                    FlySpins(spins);
                }
                else
                {
                    // Nothing flies for other goods; the counter must still be right.
                    RewardCoins.Count(_gameManager);
                }

                break;
            case SettingRewardType.end_of_spins:
                // The gift's popup flies them to the counter.
                HoldBackSpins(reward.elements.FirstOrDefault());
                break;
            case SettingRewardType.missing_resources:
                // Flies only for a single element of coins, and only if there is an object to
                // start from.
                if (reward.elements is [{ type: ERewardElementType.coins }] && FlightStart() is { } start)
                {
                    _gameManager.hudManager?.hudAnimations?.FlyingCoin(
                        Core.Instance.resourceManager.PrefabsData?.coinReward, start, FlyingPieces, Right, fromEnergybar: true, needToChangeOrder: false);
                }

                break;
            case SettingRewardType.support_gift:
                OpenCapsule(new RewardData(reward, closeAction: _gameManager.CanShowSupport));
                break;
            case SettingRewardType.reward_type_refferal_reward or SettingRewardType.reward_type_fb_connect_reward:
                FlyThanks(reward);
                break;
            case SettingRewardType.Tournament_progress:
                // Without the button nothing would hold the gift until the player opens it, so it
                // joins the queue of packs instead.
                if (Slots?.tournamentButton is { } button)
                {
                    button.SetGiftReward(reward);
                }
                else
                {
                    ShowPacksAtRest(reward);
                }

                break;
            case SettingRewardType.daily_quest_reward or SettingRewardType.quest_item_reward:
                DrawQuest(reward);
                break;
            case SettingRewardType.reward_type_push_gifts:
                OpenCapsule(new RewardData(reward, closeAction: _gameManager.CheckPushGift));
                break;
            // These need a case although it does nothing: otherwise the last case would open a
            // capsule for those that have elements.
            case SettingRewardType.daily_bonus or SettingRewardType.daily_bonus_payed or SettingRewardType.paid_daily_bonus or SettingRewardType.paid_fuel_bar
                or SettingRewardType.reward_calendar or SettingRewardType.weeks_reward_calendar or SettingRewardType.tournament_place
                or SettingRewardType.so_first_time or SettingRewardType.so_spins or SettingRewardType.so_mothers_day
                or SettingRewardType.reward_type_event_island or SettingRewardType.reward_type_travel_back or SettingRewardType.empty:
                // Screens of their own show them.
                break;
            // A type not named above still gets a capsule, unless it has no elements to put in it.
            case var _ when reward.elements.Count > 0:
                OpenCapsule(new RewardData(reward));
                break;
        }
    }

    /// <summary>Also when they come so late that the popup which promised them has gone.</summary>
    private void FlyThanks(TReward reward)
    {
        // Each element travels as a reward of its own, so coins and spins make two calls. The
        // multiplier stays 0 in these, as the amounts already contain it.
        foreach (var goods in reward.elements)
        {
            var single = new TReward { type = reward.type, subType = reward.subType };
            single.elements.Add(goods);
            Core.Instance.ADSController.placementsManager.FlyReward(single, _gameManager.GetRootForPopups());
        }
    }

    /// <summary>Runs something now, or as soon as no tutorial plays.</summary>
    public void CheckFUEIsPlaying(Action? onComplete)
    {
        // The action may run before this method returns, or much later. Each deferred call has its
        // own wait and they are not queued behind each other, so an action should look up the
        // state it needs when it runs.
        if (_gameManager.turns.May(Act.Reward))
        {
            onComplete?.Invoke();
            return;
        }

        _gameManager.Start(WaitForTutorial());

        IEnumerator<Wait> WaitForTutorial()
        {
            yield return Wait.Until(() => _gameManager.turns.May(Act.Reward));
            onComplete?.Invoke();
        }
    }

    private static void Send(GameUIEnum popup, IPopupData data) =>
        Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, popup, data, true);

    private static void OpenCapsule(RewardData data) => Send(GameUIEnum.RewardPopup, data);

    /// <summary>The spin counter shows what was there before, until the won spins have flown to it.</summary>
    private static void HoldBackSpins(TRewardElement? element)
    {
        // Null, other goods or a missing account leave the counter alone, so callers may pass the
        // result of a search unchecked.
        if (element is { type: ERewardElementType.spins } && GameManager.account is { } account)
        {
            // The account already holds the won spins: with 120 there and 50 won, the counter
            // shows 70. With 30 there and 50 won, Max gives 0, as a uint cannot hold -20. Only the
            // event carries the lower number; the account itself stays as it is.
            var shown = (uint)Math.Max(0, account.spins - element.amount);
            Net.Event.fireOut(Events.SERVER_ACCOUNT_SPINS, shown, shown);
        }
    }

    private void CountCards(TReward reward)
    {
        foreach (var card in reward.elements.Where(element => element.type == ERewardElementType.collections_card))
        {
            // The limit holds for each element: amounts of 3 and 500 add 3 + 99 = 102
            // notifications. Zero or less adds none.
            for (var i = 0; i < Math.Min(card.amount, MostNewCards); i++)
            {
                _gameManager.hudManager?.notificationController?.AddNotification(NotificationType.Collections);
            }
        }
    }

    private void DrawPurchase(TReward reward)
    {
        // An open daily bonus suppresses the banner only; the goods below are shown either way.
        // The banner also does not wait for a tutorial, while the goods do.
        if (!DailyBonusIsOpen)
        {
            OpenPurchaseBanner();
        }

        CheckFUEIsPlaying(() =>
        {
            // Without a subtype the reward is split into one pack per element; with one it stays
            // whole in its capsule.
            if (reward.subType == ERewardSubType.None)
            {
                OpenRewardPopupWithMultipleRewards([reward]);
            }
            else
            {
                OpenCapsule(new RewardData(reward));
            }
        });
    }

    /// <summary>The quests' popup shows its rewards; one that comes after it was closed must not get lost.</summary>
    private void DrawQuest(TReward reward)
    {
        var isGift = reward.type == SettingRewardType.daily_quest_reward;
        // Noted before the returns below, so the day is saved even if the gift is empty or the
        // quests' popup is open. It is the server's day, independent of the device's clock.
        if (isGift && Core.Instance.localStorage?.user is { } user && GameManager.account is { } account)
        {
            user.lastQuestGiftDay = account.getServerDay();
            user.SaveAll();
        }

        if (reward.elements.Count == 0)
        {
            return;
        }

        // The open popup shows the reward itself, and a second display would double it.
        if (_gameManager.GetRootForPopups()?.GetInChildren<DailyQuestPopup>() is { IsOpen: true })
        {
            return;
        }

        if (isGift)
        {
            Send(GameUIEnum.GiftRewardPopup, new GiftRewardData(reward, DailyQuestPopup.GiftBox));
        }
        else
        {
            RewardCoins.Count(_gameManager);
        }
    }

    /// <summary>Spins of the gift for new content fly to the machine, or to the menu when the machine is out of sight.</summary>
    private void FlySpins(TRewardElement spins)
    {
        var template = Core.Instance.resourceManager.PrefabsData?.spinReward;
        if (FlightStart() is not { } start || _gameManager.hudManager is not { } hud)
        {
            return;
        }

        // Away from the machine its spin button is out of sight, so the menu button is brought up
        // first as the target.
        if (!IsOnSlot)
        {
            hud.ShowMenuButtonAhead(true);
            hud.hudAnimations?.FlyingSpin(template, start, FlyingPieces, spins.amount, Right, needToChangeOrder: false);
            return;
        }

        if (Slots is not { slotWindowIndicators: { } labels } slots)
        {
            return;
        }

        // Comes after the last check that can return: lowered any earlier, the counter could stay
        // low with no flight to raise it.
        HoldBackSpins(spins);
        // Capped before the cast: 3,000,000,000 becomes 2,147,483,647, where a bare cast would
        // wrap to a negative number.
        slots.spinButton?.FlyingSpin(template, start, (int)Math.Min(spins.amount, int.MaxValue), isFromSlot: false);
        labels.ShowSpinButtonIndicator((int)Math.Min(spins.amount, int.MaxValue), slots, 0.75f, SlotsWindow.ShowSpins);
    }

    /// <summary>
    /// Prefers the button tapped last in the store, which may have been destroyed before the reward
    /// arrived; then the popups' root serves. The result is null only when that is missing as well,
    /// and callers check for it.
    /// </summary>
    private SceneObject? FlightStart() =>
        _gameManager.hudManager?.GetStoreLastBuyingClick() is { IsDestroyed: false } tapped ? tapped : _gameManager.GetRootForPopups();
}
