namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>A client's clock may be so many seconds ahead, and its day begin before the one here.</summary>
    private const int ClockTolerance = 60;

    private static readonly string[] Clocks =
    [
        "server_time", "spins_add_time", "missing_resources_reward_last_time", "last_day_daily_bonus", "rewards_calendar_last_day",
        "so_first_time_last_time", "so_first_time_buy_time", "so_regular_buy_time", "last_purchase_time",
        "helper_end_time", "helpers_start_time",
    ];

    private long _latest;
    private long _ahead;

    /// <summary>The day to which something that can be had once a day goes now; 0 when the day's was had.</summary>
    public long DueDay(long last)
    {
        var today = Game.Today;
        return last < today ? today : last < Game.DayAt(Game.Now + ClockTolerance) ? last + 1 : 0;
    }

    /// <summary>The machine's clock was changed while the player was here: his client goes by it, and must hear of the time here.</summary>
    private void WatchClock()
    {
        if (Game.Now < _latest)
        {
            ForgetTheFuture();
            Array.ForEach(Clocks, Push);
        }
        else if (Math.Abs(Game.Clock.Ahead - _ahead) > 1)
        {
            Push("server_time");
        }

        _ahead = Game.Clock.Ahead;

        _latest = Game.Now;
    }

    /// <summary>
    /// The clock may have been ahead before. Whatever the player used then counts as used when it was set right, or he would wait
    /// for the wrong time to come: for years, perhaps.
    /// </summary>
    private void ForgetTheFuture()
    {
        _data.LastSeen = _data.LastSeen > Game.Now ? Game.RightSince : _data.LastSeen;
        if (_data.SpinsAddTime > Game.Now + Game.Settings.spins_add_time)
        {
            _data.SpinsAddTime = Game.RightSince + Game.Settings.spins_add_time;
        }

        Array.ForEach(_features, feature => feature.ForgetTheFuture());
    }
}
