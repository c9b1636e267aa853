using Velmora.GameData;

namespace Velmora.Services;

public static partial class GameDesign
{
    private const int Week = 7 * Day;

    /// <summary>The plan's own events have lower numbers.</summary>
    internal const int FirstFreeEvent = (1000 * MostEventsAWeek) + 1;

    /// <summary>1970 began on a Thursday.</summary>
    private const long FirstMonday = 4 * Day;

    /// <summary>Room for the events of a week in the numbers that name them.</summary>
    private const int MostEventsAWeek = 20;

    /// <summary>
    /// A week's live events in hours from Monday, midnight UTC. The next begins when the last of its kind ends; between
    /// tournaments there is time to see the result. A new event goes to the end: its place is part of its number.
    /// </summary>
    private static readonly (GameEventType Type, string Key, int From, int To)[] WeekPlan =
    [
        (GameEventType.Tournament, TournamentKey + "1", 2, 84),
        (GameEventType.Tournament, TournamentKey + "2", 86, 168),
        (GameEventType.FuelBar, FuelKey + "1", 0, 60),
        (GameEventType.FuelBar, FuelKey + "2", 60, 120),
        (GameEventType.FuelBar, FuelKey + "3", 120, 168),
        (GameEventType.Island, IslandKey + "1", 0, 84),
        (GameEventType.Island, IslandKey + "2", 84, 168),
        (GameEventType.SpecialOffer, WeekendKey, 96, 168),
        (GameEventType.Coupon, CouponKey, 120, 168),
        (GameEventType.XBet, HighStakesKey, 144, 168),
        (GameEventType.BalanceMultipliyer, RaidDayKey, 48, 72),
        (GameEventType.RewardLink, LinkKey, 0, 168),
        (GameEventType.SpecialOffer, FeastKey, 120, 168),
        (GameEventType.Follow_FB_Insta, PagesKey, 0, 168),
    ];

    /// <summary>The weeks around this one. Each new day makes the document anew, so the plan never runs out.</summary>
    private static void AddSchedule(SettingsDocument settings, DateTimeOffset now)
    {
        var thisWeek = (now.ToUnixTimeSeconds() - FirstMonday) / Week;
        for (var week = thisWeek - 1; week <= thisWeek + 3; week++)
        {
            var monday = FirstMonday + (week * Week);
            for (var i = 0; i < WeekPlan.Length; i++)
            {
                var (type, key, from, to) = WeekPlan[i];
                settings.events.Add(new GameEvent
                {
                    // Numbers travel in 16 bits, one of them for the sign; these come round after 19 years.
                    id = (int)(week % 1000 * MostEventsAWeek) + i + 1,
                    title = key,
                    type = type,
                    uid = type == GameEventType.RewardLink ? key : "",
                    event_key = key,
                    start_time = monday + (from * Hour),
                    end_time = monday + (to * Hour),
                });
            }
        }
    }
}
