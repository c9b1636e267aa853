/*
 * Turns balance changes, rewards, puzzles and movements composed by the server into one kind of
 * report. The entry points work out the product, balance, amount and cause, then call
 * analyticsProductMovement, which drops the amount's sign and fills in the coins. Server movements
 * are unsigned already and go straight to Move, where both paths meet and the spins and bundle
 * version are added. A chest is told as a product of its own, followed by its parts.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>
/// Reports every coin, spin and thing that comes or goes, with what caused it. News of a balance's change come before the balance
/// itself, sometimes two before one; rewards are told after it.
/// </summary>
public sealed partial class Account
{
    /// <summary>
    /// The members' names are sent as text by analyticsProductMovement, so renaming one changes the
    /// report.
    /// </summary>
    public enum AnalytictActionType
    {
        Spend = 0,
        Recieved = 1,
        Transaction = 2,
    }

    public void SendAnalytics(IncomingValues change, EFromSubtype subtype1, uint subtype2)
    {
        // What the store and adverts bring is told as a reward.
        if (change is { from: EFrom.raidme } or { from: EFrom.store or EFrom.ads, amount: > 0 })
        {
            return;
        }

        var isSpins = change is Spins;
        var (trigger, source) = Cause(change, subtype1, subtype2);
        // The balance is worked out because it has not been updated yet: 1000 before and -200 give
        // 800. The floor at 0 matters, as a negative number cast to ulong would become a huge one.
        var after = (ulong)Math.Max(0, change.before + change.amount);
        // A change of coins passes its new balance as coinsAfter too, since the coins property
        // still holds the old one. An amount of 0 counts as spending.
        analyticsProductMovement(
            change.amount > 0 ? AnalytictActionType.Recieved : AnalytictActionType.Spend,
            isSpins ? "spins" : "coins",
            after,
            change.amount,
            trigger,
            source,
            coinsAfter: isSpins ? coins : after);
    }

    public void SendRewardAnalytics(TReward reward, long multiplier)
    {
        // Both conditions make a chest: several parts and a subtype. A single part with a subtype,
        // or several parts without one, are told part by part below.
        if (reward is { elements.Count: > 1, subType: not ERewardSubType.None })
        {
            SendChestAnalytics(reward);
            return;
        }

        foreach (var part in reward.elements)
        {
            // Coins and spins are taken as they stand, so the reward must already be in them. For
            // potions and cards SetProductType adds the part's amount to what is held: 3 potions
            // and a part of 2 give 5.
            var (product, balance) = SetProductType(part);
            var (trigger, source) = SetTriggers(reward);
            var action = AnalytictActionType.Recieved;
            switch (reward.type)
            {
                // Must stand before the general store case, which would otherwise tell potions as
                // a bank transaction.
                case SettingRewardType.store when part.type == ERewardElementType.helpers_food:
                    (trigger, source) = ("coins", "buy");
                    break;
                // The trigger is the last purchase's store key, with _coupon added when the
                // multiplier is above 1, or empty when no purchase is known.
                case SettingRewardType.store:
                    (trigger, source, action) = (lastPurchase is { } bought ? bought.store_key + (multiplier > 1 ? "_coupon" : "") : "", "bank", AnalytictActionType.Transaction);
                    break;
                case SettingRewardType.daily_bonus_payed or SettingRewardType.paid_fuel_bar:
                    action = AnalytictActionType.Transaction;
                    break;
                // Leaves the whole loop step, so a chest part is not told here while the other
                // parts still are.
                case SettingRewardType.tournament_place when part.type == ERewardElementType.chest:
                    continue;
            }

            analyticsProductMovement(action, product, balance, part.amount, trigger, source);
        }
    }

    public void SendPuzzleAnalytics()
    {
        // The balance is the number of puzzles in the shown world, 0 when its list is null, and
        // the amount is 1.
        var (world, location) = ShownLocation;
        analyticsProductMovement(
            AnalytictActionType.Recieved, "puzzle", (ulong)(worlds.Find(known => known.id == world).puzzles?.Count ?? 0), 1, Invariant($"location{location}"), Invariant($"world{world}"));
    }

    /// <param name="spinsValue">What the time has brought while the player was away.</param>
    public void analyticsStartSpinsTimer(int spinsValue) =>
        analyticsProductMovement(AnalytictActionType.Recieved, "spin", spins, spinsValue, "timer_spins", "timer_spins_reward");

    /// <summary>A reward that nothing on the screen tells of.</summary>
    public void analyticsReward(IDictionary<string, object?> record) => SendRewardAnalytics(getReward(record, 1), 1);

    /// <summary>A movement that the server has composed: nine numbers, of which the last two are not used.</summary>
    public void analyticsEventsProductMovement(IReadOnlyList<object?> movement)
    {
        // Any length other than nine is dropped silently, but a negative number throws while being
        // converted to ulong.
        if (movement.Values<ulong>().ToArray() is not [var action, var trigger, var source, var about, var product, var amount, var potion, _, _])
        {
            return;
        }

        // Decides the direction for potions, whose balance is worked out here: 5 held and 2 spent
        // give 3. Spending is capped at what is held, so the unsigned result cannot wrap. Shields
        // and coins are taken as they stand.
        var isGain = action is 1 or 2;
        (string Name, ulong Balance)? moved = (AnalyticsProductType)product switch
        {
            AnalyticsProductType.Potion when potion < (ulong)helpers_food.Count =>
                (Invariant($"potion{potion}"), isGain ? helpers_food[(int)potion] + amount : helpers_food[(int)potion] - Math.Min(amount, helpers_food[(int)potion])),
            AnalyticsProductType.Potion => null,
            AnalyticsProductType.Fuelbar => ("fuelbar", 0),
            AnalyticsProductType.Shield => ("shield", (ulong)shields),
            AnalyticsProductType.Coins => ("coins", coins),
            _ => ("", 0),
        };
        // Null means a potion number beyond the helpers_food list; nothing is sent for it.
        if (moved is { } thing)
        {
            Move(
                action switch { 0 => "spend", 1 => "recieved", _ => "transaction" },
                thing.Name,
                thing.Balance,
                amount,
                ServerTrigger((AnalyticsTrigger)trigger, about),
                ServerSource((AnalyticsTriggerSource)source),
                coins);
        }
    }

    /// <summary>
    /// Taking a FormattableString postpones formatting, so numbers do not follow the device's
    /// culture.
    /// </summary>
    private static string Invariant(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    private void SendChestAnalytics(TReward reward)
    {
        // The subtype goes in as a number, so value 3 gives Chest3. This is the product here and
        // the trigger of the parts below, which ties them to their chest.
        var chest = Invariant($"Chest{(int)reward.subType}");
        var (trigger, source) = SetTriggers(reward);
        var action = AnalytictActionType.Recieved;
        // In the store a known last purchase makes the chest a bank transaction; without one it is
        // told as bought for coins.
        if (reward.type == SettingRewardType.store)
        {
            (trigger, source, action) = lastPurchase is { } bought ? (bought.store_key, "bank", AnalytictActionType.Transaction) : ("coins", "buy", action);
        }

        analyticsProductMovement(action, chest, 0, 1, trigger, source);
        var from = reward.type == SettingRewardType.tournament_place ? Invariant($"tournament_{tournament_id}") : "chest";
        foreach (var part in reward.elements)
        {
            var (product, balance) = SetProductType(part);
            analyticsProductMovement(AnalytictActionType.Recieved, product, balance, part.amount, chest, from);
        }
    }

    /// <summary>
    /// The action carries the direction, so -200 is sent as 200. Without coinsAfter the current
    /// coins are used.
    /// </summary>
    private void analyticsProductMovement(
        AnalytictActionType action, string productType, ulong productBalance, long amount, string trigger, string source, ulong? coinsAfter = null) =>
        Move(action.ToString(), productType, productBalance, (ulong)Math.Abs(amount), trigger, source, coinsAfter ?? coins);

    private void Move(string action, string product, ulong balance, ulong amount, string trigger, string source, ulong coinsAfter) => Report(
        AnalyticsEvents.EventsProductMovement,
        new(product, amount, balance, action, trigger, source, coinsAfter, spins, Core.Instance.environmentSettings.bundlesJSONVersion));
}
