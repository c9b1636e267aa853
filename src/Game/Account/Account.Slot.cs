/*
 * Sends spins and video results to the server and turns its answers into events for the game. An
 * ordinary spin is answered through onReqSpinButton, which only passes the result on; one that
 * leads to an attack or a raid comes through setAttackEnemy, which also keeps it in
 * lastSpinResult. The fuel bar's state is held in the mfb_ properties, written by their set_
 * methods and by setMFB.
 */
namespace Velmora.Game;

/// <summary>The slot machine, its fuel bar, and rewarded videos.</summary>
public sealed partial class Account
{
    /// <summary>The bet multiplier in use.</summary>
    public int comboButton { get; set; } = 1;

    /// <summary>The last spin that led to an attack or a raid, with its target.</summary>
    public TSpinResult lastSpinResult { get; set; }

    /// <summary>Event id of the current fuel bar, 0 for the regular one, -1 for none.</summary>
    public int mfb_cur { get; private set; }

    public int mfb_section { get; private set; }

    public int mfb_progress { get; private set; }

    /// <summary>Fuel won by the last spin.</summary>
    public int mfb_win_amount { get; private set; }

    public void reset_combo_button() => comboButton = 1;

    /// <summary>
    /// Returns nothing and changes nothing here; the outcome comes later as a separate call from
    /// the server.
    /// </summary>
    public void reqSpinButton(int xBetMultiplayer, ulong attack_dbid, ulong next_time_lodr_dbid, ulong currentTLDBID, int event_id, int main_fuel_bar_id) =>
        baseCall("reqSpinButton", xBetMultiplayer, attack_dbid, next_time_lodr_dbid, currentTLDBID, event_id, main_fuel_bar_id);

    /// <summary>A spin that the tutorial decides.</summary>
    public void reqSpinButtonFUE(byte fueID, ulong arg1, int xBetMultiplayer) => baseCall("reqSpinButtonFUE", fueID, arg1, xBetMultiplayer);

    public void reqMFBCheck(int curEventId) => baseCall("reqMFBCheck", curEventId);

    public void reqEndOfSpinsReward() => baseCall("reqEndOfSpinsReward");

    public void reqSpinsVideoViewCompleted(byte source, byte status) => baseCall("reqSpinsVideoViewCompleted", source, status);

    public void reqVideoViewCompleted(byte ad_placement_id, byte status) => baseCall("reqVideoViewCompleted", ad_placement_id, status);

    /// <summary>
    /// Updates the value silently. setMFB writes the same property, but can also send
    /// FUELBAR_UPDATE.
    /// </summary>
    public void set_mfb_cur(object? old) => mfb_cur = Property<short>("mfb_cur");

    public void set_mfb_section(object? old) => mfb_section = Property<short>("mfb_section");

    public void set_mfb_progress(object? old) => mfb_progress = Property<short>("mfb_progress");

    public void onReqSpinButton(IDictionary<string, object?> record)
    {
        var result = new TSpinResult
        {
            success = record.Get<bool>("success"),
            slot1 = record.Get<sbyte>("slot1"),
            slot2 = record.Get<sbyte>("slot2"),
            slot3 = record.Get<sbyte>("slot3"),
            reward_type = (ESlot)record.Get<sbyte>("reward_type"),
            reward_count = record.Get<int>("reward_count"),
        };
        // A tournament result is left out of the stored history but is still announced below.
        // Without local storage the history is skipped.
        if (result.reward_type != ESlot.tournament)
        {
            Core.Instance.localStorage?.spinSlotResults.Add(result.reward_type);
        }

        // lastSpinResult is not touched, so it still holds the last attack or raid after any
        // number of ordinary spins.
        Net.Event.fireOut(Events.SERVER_ACCOUNT_SPINRESULT, result);
    }

    /// <summary>The spin's answer when it leads to an attack or a raid, and the answer to a change of target.</summary>
    public void setAttackEnemy(IDictionary<string, object?> record)
    {
        var kind = (ESlot)record.Get<sbyte>("reward_type");
        Core.Instance.localStorage?.spinSlotResults.Add(ESlot.attack);
        // The record is not asked for its slots here, so they are derived from the kind: loot
        // gives three loot symbols, attack three attack symbols, and any other kind three zeros.
        var cell = kind is ESlot.attack or ESlot.loot ? (sbyte)kind : (sbyte)0;
        // Stored before the events, so handlers can read the property as well as the argument. The
        // spin times are fixed here, while onReqSpinButton leaves them at 0, and success keeps its
        // default of false.
        lastSpinResult = new TSpinResult
        {
            slot1 = cell,
            slot2 = cell,
            slot3 = cell,
            slot_spin_time1 = 1,
            slot_spin_time2 = 2,
            slot_spin_time3 = 3,
            reward_type = kind,
            reward_count = 1,
            enemy = ReadEnemy(record),
        };
        Net.Event.fireOut(Events.SERVER_ACCOUNT_SPINATTACKRESULT, lastSpinResult);
        // Both events carry the same result and both fire each time, so a listener for a changed
        // enemy is also called on the first target of a spin.
        Net.Event.fireOut(Events.SERVER_ACCOUNT_CHANGEENEMY, lastSpinResult);
    }

    public void onReqSpinsVideoViewCompleted() => Net.Event.fireOut(Events.SERVER_ACCOUNT_ONREQVIDEOCOMPLETE);

    public void setMFB(short cur, ushort section, ushort progress, int trigger)
    {
        Log.Error($"cur: {cur} section: {section} progress: {progress} trigger: {trigger}");
        mfb_cur = cur;
        mfb_section = section;
        mfb_progress = progress;
        // Only -1, meaning no bar, leads to a request, and only if a fuel bar event is running.
        // The list pattern takes the first such event and fails on null or an empty list; a cur of
        // 0 is the regular bar and asks for nothing.
        if (cur == -1 && GameManager.gameSettings?.GetActiveEventsByType(GameEventType.FuelBar) is [var running, ..])
        {
            reqMFBCheck(running.id);
        }

        // The values are stored whatever the trigger is, but only 1 tells the screens. With
        // another trigger they stay as they are until something else makes them read the
        // properties.
        if (trigger == 1)
        {
            Messages.Send(MsgName.FUELBAR_UPDATE);
        }
    }

    /// <summary>
    /// Overwrites the earlier amount instead of adding to it, and fires no event, so readers must
    /// fetch it themselves.
    /// </summary>
    public void setMFBpart(short amount) => mfb_win_amount = amount;

    /// <summary>
    /// A value type: readers get copies, and lastSpinResult is never null. Before the first attack
    /// or raid it holds zeros, false and a null enemy.
    /// </summary>
    public readonly record struct TSpinResult
    {
        public bool success { get; init; }

        public sbyte slot1 { get; init; }

        public sbyte slot2 { get; init; }

        public sbyte slot3 { get; init; }

        public float slot_spin_time1 { get; init; }

        public float slot_spin_time2 { get; init; }

        public float slot_spin_time3 { get; init; }

        public ESlot reward_type { get; init; }

        public int reward_count { get; init; }

        /// <summary>
        /// Filled by setAttackEnemy; results from onReqSpinButton leave it null, so check it before
        /// use.
        /// </summary>
        public TEnemy? enemy { get; init; }

        public override string ToString() =>
            $"success: {success} || slot1: {slot1} || slot2: {slot2} ||slot3: {slot3} || reward_type: {reward_type} : reward_count: {reward_count}";
    }
}
