namespace Velmora.Game;

/// <summary>Attacks and raids, the player's own and those of others.</summary>
public sealed partial class Account
{
    /// <summary>The player whom the next raid robs.</summary>
    public TEnemy? timeLord { get; private set; }

    /// <summary>0 asks for any target, 8 for the tutorial's.</summary>
    public void reqChangeAttackEnemyFromDBID(ulong dbid) => baseCall("reqChangeAttackEnemyFromDBID", dbid);

    public void reqAttackEnemyFromDBID(ulong dbid, int bld_id, QuestType trigger) =>
        baseCall("reqAttackEnemyFromDBID", dbid, bld_id, (byte)trigger);

    public void reqRaidTimeLordFromDBID(ulong dbid, byte index, ulong coins) => baseCall("reqRaidTimeLordFromDBID", dbid, index, coins);

    public void reqRaidTimeLordFromDBIDFUE(ulong dbid, byte index, ulong coins) => baseCall("reqRaidTimeLordFromDBIDFUE", dbid, index, coins);

    public void reqAddToBattlesQueue() => baseCall("reqAddToBattlesQueue");

    public void reqDeleteFromBattlesQueue() => baseCall("reqDeleteFromBattlesQueue");

    /// <summary>Makes a player the raid target; the argument is that player's id, whatever its name says.</summary>
    public void getTimeLordFromDBID(ulong count) => baseCall("getTimeLordFromDBID", count);

    public void setTimeLord(IDictionary<string, object?> record)
    {
        timeLord = ReadEnemy(record);
        SetMaxRaid(timeLord);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_TIMELORD, timeLord);
    }

    public void updateTimeZorquil(ulong coins)
    {
        if (timeLord is null)
        {
            Log.Warning($"The raid target has {coins} coins now, but there is none; ignored.");
            return;
        }

        timeLord.user_info.coins = coins;
        SetMaxRaid(timeLord);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_TIMELORD_COINS, timeLord.timeLordViewCoins);
    }

    /// <summary>2 is a hit, 0 was stopped by a shield, 1 by the helper who guards the village.</summary>
    public void onReqAttackEnemyFromDBID(IDictionary<string, object?> record) =>
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ATTACKRESULT, record.Get<byte>("success"), record.Get<ulong>("coins"));

    public void onReqRaidTimeLordFromDBID(IDictionary<string, object?> record, ulong coins) =>
        Net.Event.fireOut(Events.SERVER_ACCOUNT_RAIDRESULT, record.List("tryes").Values<ulong>().ToList(), coins);

    /// <summary>Somebody has attacked or robbed this player.</summary>
    public void isMeAchtung(EEventType eventType, IDictionary<string, object?> user, ulong coins)
    {
        var visitor = new TUserInfo(user);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ISMEACHTUNG, eventType, visitor, coins);
        GameManager.TellAbsentPlayer(eventType, visitor, coins);
    }

    /// <summary>What a raid may bring at most at the player's level.</summary>
    private void SetMaxRaid(TEnemy target)
    {
        if (GameManager.gameSettings is { } settings && LevelRow is { } row)
        {
            target.timeLordViewCoins = Math.Min((ulong)(settings.multiplier_raid * target.user_info.coins), (ulong)row.max_raid);
        }
    }

    private TEnemy ReadEnemy(IDictionary<string, object?> record)
    {
        var enemy = new TEnemy
        {
            user_info = new TUserInfo(record.Record("user_info")),
            currentLocationId = record.Get<ushort>("current_location_id"),
            currentWorldId = record.Get<ushort>("current_world_id"),
        };
        get_buildings(enemy.buildings, record.Get<uint>("current_buildings"));
        return enemy;
    }

    public sealed class TEnemy
    {
        public TUserInfo user_info { get; init; } = new();

        public ushort currentLocationId { get; init; }

        public ushort currentWorldId { get; init; }

        /// <summary>Priced by the player's own level.</summary>
        public List<TBuilding> buildings { get; } = [];

        /// <summary>What a raid on this player may bring.</summary>
        public ulong timeLordViewCoins { get; set; }

        public override string ToString() =>
            $"user_info: {user_info}, currentLocationId: {currentLocationId}, currentWorldId: {currentWorldId}, timeLordViewCoins: {timeLordViewCoins}";
    }
}
