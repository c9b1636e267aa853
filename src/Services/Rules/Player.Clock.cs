namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>A clock that was one day ahead may have been right: what was used on that day stays used.</summary>
    private const int BelievedDays = 1;

    /// <summary>A client's clock may be so many seconds ahead, and its day begin before the one here.</summary>
    private const int ClockTolerance = 60;

    private static readonly string[] Clocks =
    [
        "server_time", "spins_add_time", "missing_resources_reward_last_time", "last_day_daily_bonus", "rewards_calendar_last_day",
        "so_first_time_last_time", "so_first_time_buy_time", "so_regular_buy_time", "last_purchase_time",
        "helper_end_time", "helpers_start_time",
    ];

    private long _latest;

    /// <summary>The day to which something that can be had once a day goes now; 0 when the day's was had.</summary>
    private long DueDay(long last)
    {
        var today = _game.Today;
        return last < today ? today : last < _game.DayAt(Now + ClockTolerance) ? last + 1 : 0;
    }

    /// <summary>The clock was set back while the player was here: his client must hear of it as well.</summary>
    private void WatchClock()
    {
        if (Now < _latest)
        {
            ForgetTheFuture();
            Array.ForEach(Clocks, Push);
        }

        _latest = Now;
    }

    /// <summary>
    /// This machine's clock may have been ahead before. Whatever the player used then counts as used just now, or he would
    /// wait for the wrong time to come: for years, perhaps.
    /// </summary>
    private void ForgetTheFuture()
    {
        var (now, today) = (Now, _game.Today);
        long NotLater(long time) => Math.Min(time, now);
        long NotFarAhead(long day) => day > today + BelievedDays ? today : day;
        _data.LastSeen = NotLater(_data.LastSeen);
        _data.ArrivedAt = NotLater(_data.ArrivedAt);
        _data.SpinsAddTime = Math.Min(_data.SpinsAddTime, now + Settings.spins_add_time);
        _data.LocationRewardAt = Math.Min(_data.LocationRewardAt, now + LongestStart);
        _data.BarEndAt = Math.Min(_data.BarEndAt, now + LongestStart);
        _calendarNews = NotLater(_calendarNews);
        if (_data.HelperStart > now)
        {
            // The helper keeps the charge he was given, not the years in between.
            (_data.HelperStart, _data.HelperEnd) = (now, now + _data.HelperEnd - _data.HelperStart);
        }

        _data.MissingResourcesTime = NotLater(_data.MissingResourcesTime);
        _data.FirstOfferStart = NotLater(_data.FirstOfferStart);
        _data.FirstOfferBought = NotLater(_data.FirstOfferBought);
        _data.RegularOfferBought = NotLater(_data.RegularOfferBought);
        _data.LastPurchase = NotLater(_data.LastPurchase);
        _data.Day = NotFarAhead(_data.Day);
        _data.DailyBonusDay = NotFarAhead(_data.DailyBonusDay);
        _data.CalendarDay = NotFarAhead(_data.CalendarDay);
        _data.UpdateGiftDay = NotFarAhead(_data.UpdateGiftDay);
        foreach (var friend in _data.Friends.Concat(_data.FormerFriends))
        {
            friend.GiftSent = NotLater(friend.GiftSent);
            friend.StatueSent = NotLater(friend.StatueSent);
        }

        foreach (var (place, advert) in _data.Adverts.ToArray())
        {
            var wait = Settings.ad_placement.Find(row => row.id == place)?.cooldown ?? 0;
            _data.Adverts[place] = advert with { Day = NotFarAhead(advert.Day), NextTime = Math.Min(advert.NextTime, now + wait) };
        }

        foreach (var bot in _data.Hits.Where(hit => hit.Value.Until > now + Bots.Slot).Select(hit => hit.Key).ToArray())
        {
            _data.Hits.Remove(bot);
        }

        for (var i = 0; i < _data.Answers.Count; i++)
        {
            _data.Answers[i] = _data.Answers[i] with { At = Math.Min(_data.Answers[i].At, now + (2 * AnswerDelay)) };
        }
    }
}
