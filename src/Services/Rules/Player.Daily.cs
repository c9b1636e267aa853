using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>Midnight UTC: new quests, a new allowance of statues, and friends who thought of the player.</summary>
    private void StartDay()
    {
        var today = _game.Today;
        if (_data.Day == today && (_data.Quests.Count > 0 || !HasQuests))
        {
            return;
        }

        if (_data.Day != today)
        {
            _data.Day = today;
            _data.Quests.Clear();
            _data.StatuesToSend = StartValues.StatuesADay;
            _data.StatuesToSendTime = Now;
            Push("last_time_available_statues_count");
            Push("available_statues_count");
            var friends = _data.Friends.Where(friend => Bots.IsBot(friend.DbId)).ToArray();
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
        if (isFree ? _data.DailyBonusDay >= _game.Today : _data.PaidPicks <= 0)
        {
            _game.Log($"Player {DbId}: no pick of the daily bonus is due; refused.");
            return;
        }

        if (isFree)
        {
            _data.DailyBonusDay = _game.Today;
            Push("last_day_daily_bonus");
        }
        else
        {
            _data.PaidPicks--;
        }

        var cards = isFree ? Settings.regular_daily_bonus : Settings.payed_daily_bonus;
        var card = Roll(cards.Count);
        Give(isFree ? SettingRewardType.daily_bonus : SettingRewardType.daily_bonus_payed, cards[card].ureward);
        Call("onReqUseDailyBonus", card);
        Advance(QuestType.daily_quest_type_play_daily_bonus);
    }

    private void ClaimCalendar()
    {
        var week = Settings.rewards_calendar_weeks_progress;
        if (!Settings.rewards_calendar_enabled || week.Count == 0 || _data.CalendarDay >= _game.Today)
        {
            return;
        }

        List<Reward> rewards = [Collect(SettingRewardType.weeks_reward_calendar, week[_data.CalendarWeek % week.Count].ureward)];
        if (Settings.rewards_calendar_main_progress.Find(row => row.day == _data.CalendarProgress + 1) is { } gift)
        {
            rewards.Add(Collect(SettingRewardType.reward_calendar, gift.ureward));
        }

        // The reward first: the popup still shows the day it was claimed for.
        Draw(rewards);
        _data.CalendarProgress = Math.Min(_data.CalendarProgress + 1, byte.MaxValue);
        _data.CalendarWeek = (_data.CalendarWeek + 1) % week.Count;
        _data.CalendarDay = _game.Today;
        Push("rewards_calendar_progress");
        Push("rewards_calendar_weeks_progress");
        Push("rewards_calendar_last_day");
    }
}
