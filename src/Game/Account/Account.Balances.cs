/*
 * Keeps the player's balances and notes why they change. Each set_ method reads the new value with
 * Property, stores it and only then fires its events, so that listeners already find the new
 * balance; the old one comes as the argument. The setCoins, setSpins, setStars and
 * setTournamentSymbols methods leave the balance alone: they add a change with its cause to the
 * shared list of unshown changes, where it waits to be taken.
 */
namespace Velmora.Game;

/// <summary>
/// Coins, spins, stars, shields and level. A balance is a property; why it changed comes separately, and waits among the
/// <see cref="incomingValues"/>.
/// </summary>
public sealed partial class Account
{
    public ulong coins { get; private set; }

    public uint spins { get; private set; }

    public uint stars { get; private set; }

    public int shields { get; private set; }

    /// <summary>From 0; it counts finished locations and names the player's row of the level table.</summary>
    public int level { get; private set; }

    /// <summary>When spins are refilled next.</summary>
    public ulong spins_add_time { get; private set; }

    /// <summary>The player's row of the level table; beyond its end the last one.</summary>
    private Level? LevelRow => GameManager.gameSettings?.levels is { Count: > 0 } rows ? rows[Math.Min(level, rows.Count - 1)] : null;

    public void set_coins(object? old)
    {
        coins = Property<ulong>("coins");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_COINS, WireRecords.To<ulong>(old), coins);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ISLANDNOTIFICATION);
        AnalyticsMessages.Send(AnalyticsEvents.CoinsBalance, coins);
    }

    public void set_spins(object? old)
    {
        spins = Property<uint>("spins");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_SPINS, WireRecords.To<uint>(old), spins);
        AnalyticsMessages.Send(AnalyticsEvents.SpinsBalance, spins);
    }

    public void set_stars(object? old)
    {
        stars = Property<uint>("stars");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_STARS, WireRecords.To<uint>(old), stars);
    }

    public void set_shields(object? old)
    {
        shields = Property<byte>("shields");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_SHIELDS, WireRecords.To<int>(old), shields);
    }

    public void set_level(object? old)
    {
        level = Property<ushort>("level");
        // The buildings are worked out again before the events, so that listeners see them for the
        // new level.
        get_buildings(buildings, _buildings);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_LEVEL, WireRecords.To<int>(old), level);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEBANK);
    }

    public void set_spins_add_time(object? old)
    {
        spins_add_time = Property<ulong>("spins_add_time");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_SPINSADDTIME);
    }

    /// <summary>
    /// Sends up to three notices of one change. Spending 500 coins, with amount -500 and a cause
    /// other than reward or raidme, goes to the analytics, fires the event at once and also joins
    /// the list. A reward of 500 only joins the list.
    /// </summary>
    public void setCoins(ulong oldCoins, long amount, EFrom from, uint from_type1, uint from_type2)
    {
        var change = new Coins { oldValue = oldCoins, amount = amount, from = from };
        if (from != EFrom.reward)
        {
            SendAnalytics(change, (EFromSubtype)from_type1, from_type2);
        }

        if (amount < 0 && from != EFrom.raidme)
        {
            Net.Event.fireOut(Events.SERVER_ACCOUNT_COINS_CHANGED, change, false);
        }

        // A change of nothing would give a counter nothing to show, though the analytics above may
        // have heard of it.
        if (amount != 0)
        {
            _unshown.Add(change);
        }
    }

    public void setSpins(uint oldSpins, long amount, EFrom from)
    {
        var change = new Spins { oldValue = oldSpins, amount = amount, from = from };
        // Makes room before adding: with 32 spin changes waiting, the oldest goes and the new one
        // keeps the count at 32. Other kinds are neither counted nor removed.
        if (_unshown.Count(value => value is Spins) >= MostSpinNotices)
        {
            _unshown.RemoveAt(_unshown.FindIndex(value => value is Spins));
        }

        // Unlike coins, a spin change of 0 is listed too; only the analytics leave it out.
        _unshown.Add(change);
        if (from != EFrom.reward && amount != 0)
        {
            SendAnalytics(change, EFromSubtype.chest, 0);
        }
    }

    public void setStars(int oldStars, int amount, EFrom from) =>
        _unshown.Add(new Stars { oldValue = oldStars, amount = amount, from = from });

    /// <summary>
    /// Only gains wait to be shown, and only once the GiftOutOfSpins tutorial is completed. The
    /// analytics get every change, losses and zeros included.
    /// </summary>
    public void setTournamentSymbols(ulong oldSumbols, long amount, EFrom from)
    {
        if (amount > 0 && isFueCompleted(GiftOutOfSpins))
        {
            _unshown.Add(new TSymbols { oldValue = oldSumbols, amount = amount, from = from });
        }

        analyticsTournamentProgress(from.ToString(), amount);
    }
}
