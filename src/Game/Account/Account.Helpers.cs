/*
 * Tracks which helpers the player has, which one is chosen, how long its charge lasts and how many
 * potions are left. The helper list and the chosen id are separate properties, and both setters
 * call TakeCurrentHelper to join them again. changeHelperStatus marks a newly opened helper, and
 * that mark is also kept in local storage until it is set to false.
 */
namespace Velmora.Game;

/// <summary>The helper characters and their potions.</summary>
public sealed partial class Account
{
    private const sbyte Opened = 1;

    public List<THelper> helpers { get; } = [];

    /// <summary>
    /// Null until an id first matches a helper, and afterwards the last one that matched.
    /// </summary>
    public THelper? helpers_current { get; private set; }

    /// <summary>0 when no helper was chosen.</summary>
    public int currentHelperID { get; private set; }

    public ulong helpers_start_time { get; private set; }

    /// <summary>When the current helper's charge is used up.</summary>
    public ulong helpers_end_time { get; private set; }

    /// <summary>Potions by strength: low, medium, high.</summary>
    public List<ushort> helpers_food { get; } = [];

    public int lastOpenedHelperID { get; private set; }

    /// <summary>A helper was opened that no screen has introduced yet. Kept on the device: the program may end before one does.</summary>
    public bool isNewHelperUnlock
    {
        // Either source is enough. After a restart the field is false, but a stored true still
        // makes this true.
        get => field || Core.Instance.localStorage?.user?.isHelperNew == true;
        set
        {
            field = value;
            // Writes to the device only when the stored flag differs. Without a user storage the
            // flag lives in memory alone.
            if (Core.Instance.localStorage?.user is { } storage && storage.isHelperNew != value)
            {
                storage.isHelperNew = value;
                storage.SaveAll();
            }
        }
    }

    public void set_helpers(object? old)
    {
        helpers.Clear();
        helpers.AddRange(getDefinedList("helpers").Records().Select(record => new THelper(record.Get<sbyte>("id"), record.Get<sbyte>("status"))));
        // With no helper open, the last opened id is cleared, so opening that same helper later
        // counts as new again.
        if (!helpers.Exists(helper => helper.status == Opened))
        {
            lastOpenedHelperID = 0;
        }

        // The list now holds new records, so the current helper must be looked up again or it
        // would keep its old status.
        TakeCurrentHelper();
        Net.Event.fireOut(Events.SERVER_ACCOUNT_HELPERS);
    }

    public void set_helper_current(object? old)
    {
        currentHelperID = Property<ushort>("helper_current");
        // If the list has not arrived yet, this finds nothing, and set_helpers repeats the search.
        // The two properties may therefore come in either order.
        TakeCurrentHelper();
        Net.Event.fireOut(Events.SERVER_ACCOUNT_HELPERS_CURRENTID, currentHelperID);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_HELPERS_CURRENT, helpers_current);
    }

    public void set_helpers_start_time(object? old)
    {
        helpers_start_time = Property<ulong>("helpers_start_time");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_HELPERS_STARTTIME);
    }

    public void set_helper_end_time(object? old)
    {
        helpers_end_time = Property<ulong>("helper_end_time");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_HELPERS_ENDTIME);
    }

    public void set_helper_foods(object? old)
    {
        helpers_food.Clear();
        helpers_food.AddRange(getDefinedList("helper_foods").Values<ushort>());
        // Paired with the potions by position, so the order must stay low, medium, high. If the
        // server sends two counts, only the first two balances are reported.
        ReadOnlySpan<AnalyticsEvent<ushort>> balances =
            [AnalyticsEvents.LowPotionBalance, AnalyticsEvents.MediumPotionBalance, AnalyticsEvents.HighPotionBalance];
        for (var i = 0; i < Math.Min(balances.Length, helpers_food.Count); i++)
        {
            AnalyticsMessages.Send(balances[i], helpers_food[i]);
        }

        Net.Event.fireOut(Events.SERVER_ACCOUNT_HELPERS_FOOD);
    }

    public void setHelper(int helper_id) => baseCall("setHelper", helper_id);

    public void reqEatFood(int food) => baseCall("reqEatFood", food);

    public void onTomvaleAction(uint spins) => Net.Event.fireOut(Events.SERVER_ACCOUNT_HELPERS_ON_TOMVALE_ACTION, spins);

    public void onDravikAction() => Net.Event.fireOut(Events.SERVER_ACCOUNT_HELPERS_ON_DRAVIK_ACTION);

    public void changeHelperStatus(byte helperID)
    {
        // A repeated message for the same helper does not raise the mark again once a screen has
        // cleared it.
        if (lastOpenedHelperID != helperID)
        {
            isNewHelperUnlock = true;
        }

        lastOpenedHelperID = helperID;
    }

    /// <summary>
    /// The end is exclusive: at exactly helpers_end_time the helper is no longer active.
    /// </summary>
    public bool IsHelperActive(HelperIDs id) => (int)id == currentHelperID && getServerTime() < helpers_end_time;

    /// <summary>The player has exactly one helper.</summary>
    public bool IsFirstHelperOpened() => helpers.Count(helper => helper.status == Opened) == 1;

    public bool IsHelperUnlocked() => lastOpenedHelperID != 0 && isNewHelperUnlock;

    /// <summary>
    /// When no helper has the current id, the earlier one is kept instead of null. Use
    /// currentHelperID, not this object, to tell whether one is chosen.
    /// </summary>
    private void TakeCurrentHelper() => helpers_current = helpers.Find(helper => helper.id == currentHelperID) ?? helpers_current;

    /// <summary>A helper; status 1 is opened.</summary>
    public sealed record THelper(sbyte id, sbyte status);
}
