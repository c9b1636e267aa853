using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// One feature of the game, as one player has it. Others know it by its public members; what it has of the
/// account's interface stands in its table (<see cref="AccountPart{T}"/>).
/// </summary>
internal abstract class Feature(Player player)
{
    /// <summary>The tables of those that have one.</summary>
    public static IEnumerable<AccountPart> Parts =>
        typeof(Feature).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Feature))).Select(type => type.GetProperty("Part")?.GetValue(null)).OfType<AccountPart>();

    protected Player Player => player;

    protected GameRules Game => player.Game;

    protected SettingsDocument Settings => player.Game.Settings;

    protected long Now => player.Game.Now;

    protected Level LevelRow => player.LevelRow;

    protected int ShownLevel => player.ShownLevel;

    /// <summary>The player's data were replaced: nothing that is remembered beside them holds any more.</summary>
    public virtual void Restart()
    {
    }

    /// <summary>What happens by itself, several times a second while the player is here.</summary>
    public virtual void KeepTime()
    {
    }

    /// <summary>What is no property and screens read while they open.</summary>
    public virtual void PushLists()
    {
    }

    /// <summary>Lists that have an entry for each row of the settings grow with them.</summary>
    public virtual void MatchSettings()
    {
    }

    /// <summary>The clock was ahead: times still to come count as now, as far as the player would wait for them.</summary>
    public virtual void ForgetTheFuture()
    {
    }

    protected void Call(string method, params object[] args) => player.Call(method, args);

    protected void Push(string property) => player.Push(property);

    protected int Roll(int limit) => player.Roll(limit);

    protected long NotLater(long time) => time > Now ? Game.RightSince : time;

    /// <summary>A clock that was one day ahead may have been right: what was used on that day stays used.</summary>
    protected long NotFarAhead(long day) => day > Game.Today + 1 ? Game.DayAt(Game.RightSince) : day;
}

/// <summary>A feature that keeps something of the player.</summary>
/// <param name="part">Its part of the player's data.</param>
internal abstract class Feature<TState>(Player player, Func<PlayerData, TState> part) : Feature(player)
{
    protected TState Data => part(Player.Data);
}
