namespace Velmora.Game;

/// <summary>How far the player is in the tutorials.</summary>
public sealed partial class Account
{
    /// <summary>Completion bit of the primary tutorial.</summary>
    public const int GiftOutOfSpins = (int)fue_complete_masks.GIFT_OUT_OF_SPINS;

    /// <summary>The comic about the reward calendar was shown.</summary>
    public const int CalendarComicShowed = (int)fue_complete_masks.CALENDAR_COMIC_SHOWED;

    /// <summary>The running tournament has greeted the player who joined it.</summary>
    public const int TournamentPlayNow = (int)fue_complete_masks.TOURNAMENT_PLAYNOW_POPUP;

    /// <summary>The first tournament's leaderboard has opened by itself.</summary>
    public const int TournamentLeaderboard = (int)fue_complete_masks.AFTER_JOIN_EVENT;

    /// <summary>All that a player is taught once; tournaments greet him all the same.</summary>
    public const int PlayedTutorials = (int)AllTutorials & ~(TournamentPlayNow | TournamentLeaderboard);

    private const uint AllTutorials = 0x7fffffff;

    /// <summary>The tutorial being played.</summary>
    public byte fue_current_id { get; private set; }

    public byte fue_last_stage { get; private set; }

    public byte fue_last_check_point_stage { get; private set; }

    /// <summary>One bit for each completed tutorial.</summary>
    public uint fue_mask_complete { get; private set; }

    public void set_fue_current_id(object? old) => fue_current_id = Property<byte>("fue_current_id");

    public void set_fue_last_stage(object? old) => fue_last_stage = Property<byte>("fue_last_stage");

    public void set_fue_last_check_point_stage(object? old)
    {
        fue_last_check_point_stage = Property<byte>("fue_last_check_point_stage");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_FUE_START);
    }

    public void set_fue_mask_complete(object? old)
    {
        fue_mask_complete = Core.Instance.gs.GetEnableFUE() ? Property<uint>("fue_mask_complete") : AllTutorials;
        Net.Event.fireOut(Events.SERVER_ACCOUNT_FUE_MASK, fue_mask_complete);
    }

    public bool isFueCompleted(int maskComplete) => (fue_mask_complete & (uint)maskComplete) != 0;

    public void fueSetStages(byte id, byte lastStage, byte checkpointStage) => baseCall("fueSetStages", id, lastStage, checkpointStage);

    public void fueComplete(int maskComplete) => baseCall("fueComplete", maskComplete);

    public void fueUncomplete(int maskComplete) => baseCall("fueUncomplete", maskComplete);

    public void add_fue_spin(int count) => baseCall("reqAddFUESpin", count);

    public void updateFUE() => baseCall("updateFUE");
}
