/*
 * Gives out what a player may have once a day: the change of day itself, the daily bonus and the
 * rewards calendar. StartDay compares the stored day with the game's, renews the day's grants and
 * leaves the quests to DrawQuests. Both claims ask DueDay for the day they count for and store it,
 * which refuses a repeat until another day is due. ClaimCalendar also sets a time in
 * _calendarNews, and a later call of PushCalendar sends the new state once that time has come.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>Seconds between a calendar reward and the news of the next day: clocks here count whole ones.</summary>
    private const int CalendarDelay = 2;

    /// <summary>
    /// The time from which PushCalendar may send the news; 0 when none is waiting.
    /// </summary>
    private long _calendarNews;

    /// <summary>Midnight UTC: new quests, a new allowance of statues, and friends who thought of the player.</summary>
    private void StartDay()
    {
        var today = _game.Today;
        // On a day already begun, only an empty quest list leads further, so quests can still be
        // drawn once HasQuests holds, without granting the rest of the day twice.
        if (_data.Day >= today && (_data.Quests.Count > 0 || !HasQuests))
        {
            return;
        }

        if (_data.Day < today)
        {
            _data.Day = today;
            _data.Quests.Clear();
            _data.StatuesToSend = StartValues.StatuesADay;
            _data.StatuesToSendTime = Now;
            Push("last_time_available_statues_count");
            Push("available_statues_count");
            var friends = _data.Friends.Where(friend => Bots.IsBot(friend.DbId)).ToArray();
            // The first round brings a gift, the second statues. Each rolls anew, so both may come
            // from the same friend; without bot friends the loop does not run.
            for (var i = 0; i < Math.Min(2, friends.Length); i++)
            {
                AddInbox(i == 0 ? EEventType.gift : EEventType.gift_statues, friends[Roll(friends.Length)].DbId, 1);
            }
        }

        DrawQuests();
    }

    private void PickDailyBonus(int type)
    {
        var isFree = type == 0;
        var day = DueDay(_data.DailyBonusDay);
        if (isFree ? day == 0 : _data.PaidPicks <= 0)
        {
            Push("last_day_daily_bonus");
            _game.Log($"Player {DbId}: no pick of the daily bonus is due; refused.");
            return;
        }

        if (isFree)
        {
            _data.DailyBonusDay = day;
            Push("last_day_daily_bonus");
        }
        else
        {
            _data.PaidPicks--;
        }

        var cards = isFree ? Settings.regular_daily_bonus : Settings.payed_daily_bonus;
        var card = Roll(cards.Count);
        var prize = Collect(isFree ? SettingRewardType.daily_bonus : SettingRewardType.daily_bonus_payed, cards[card].ureward);
        Call("onReqUseDailyBonus", card);
        Draw(prize);
        Advance(QuestType.daily_quest_type_play_daily_bonus);
    }

    private void ClaimCalendar()
    {
        var week = Settings.rewards_calendar_weeks_progress;
        var day = DueDay(_data.CalendarDay);
        if (!Settings.rewards_calendar_enabled || week.Count == 0 || day == 0 || ShownLevel < Settings.level_rewards_calendar)
        {
            Push("rewards_calendar_last_day");
            return;
        }

        List<Reward> rewards = [Collect(SettingRewardType.weeks_reward_calendar, week[_data.CalendarWeek % week.Count].ureward)];
        var gift = Settings.rewards_calendar_main_progress.Find(row => row.day == _data.CalendarProgress + 1);
        if (gift is not null)
        {
            rewards.Add(Collect(SettingRewardType.reward_calendar, gift.ureward));
        }

        Draw(rewards);
        // The last row of the table ends the round, so the order of rows matters. With gifts on
        // days 7 and 14, a claim at progress 6 gives the first and moves to 7; one at 13 gives the
        // last and returns to 0.
        _data.CalendarProgress = gift is not null && gift == Settings.rewards_calendar_main_progress[^1] ? 0 : _data.CalendarProgress + 1;
        _data.CalendarWeek = (_data.CalendarWeek + 1) % week.Count;
        _data.CalendarDay = day;
        _calendarNews = Now + CalendarDelay;
    }

    /// <summary>The popup still needs the day that the reward was claimed for when the reward arrives.</summary>
    private void PushCalendar()
    {
        if (_calendarNews > 0 && Now >= _calendarNews)
        {
            _calendarNews = 0;
            Push("rewards_calendar_progress");
            Push("rewards_calendar_weeks_progress");
            Push("rewards_calendar_last_day");
        }
    }
}
