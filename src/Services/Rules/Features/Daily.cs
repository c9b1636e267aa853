using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What each day brings: the daily bonus and the reward calendar.</summary>
internal sealed class Daily(Player player) : Feature<Daily.State>(player, data => data.Daily)
{
    /// <summary>Seconds between a calendar reward and the news of the next day: clocks here count whole ones.</summary>
    private const int CalendarDelay = 2;

    public static AccountPart Part { get; } = new AccountPart<Daily>(player => player.Daily)
    {
        Properties =
        {
            ["last_day_daily_bonus"] = daily => daily.Data.BonusDay,
            ["rewards_calendar_progress"] = daily => daily.Data.CalendarProgress,
            ["rewards_calendar_weeks_progress"] = daily => daily.Data.CalendarWeek,
            ["rewards_calendar_last_day"] = daily => daily.Data.CalendarDay,
        },
        Requests =
        {
            { "reqUseDailyBonus", (Daily daily, int type) => daily.PickBonus(isFree: type == 0) },
            { "reqIncRewardsCalendarProgress", daily => daily.ClaimCalendar() },
        },
        DebugRequests =
        {
            { "cheatResetDailyBonus", daily => daily.SetBonusDay(0) },
            { "cheatsRewardCalendarNewDay", daily => daily.SetCalendarDay(daily.Game.Today - 1) },
            { "cheatsRewardCalendarOldDay", daily => daily.SetCalendarDay(daily.Game.Today) },
        },
    };

    public long BonusDay => Data.BonusDay;

    public override void KeepTime()
    {
        StartDay();
        PushCalendar();
    }

    public override void ForgetTheFuture()
    {
        Data.Day = NotFarAhead(Data.Day);
        Data.BonusDay = NotFarAhead(Data.BonusDay);
        Data.CalendarDay = NotFarAhead(Data.CalendarDay);
        Data.CalendarNews = NotLater(Data.CalendarNews);
    }

    /// <summary>A pick of a card was paid for; its window shows it by itself, and a popup would cover it.</summary>
    public void AddPaidPick()
    {
        Data.PaidPicks++;
        PushLists();
    }

    /// <summary>At this word the client deals the cards, and until then the player cannot leave their table: who was cut off hears it again.</summary>
    public override void PushLists()
    {
        if (Data.PaidPicks > 0)
        {
            Call("onPayedDailyBonus");
        }
    }

    /// <summary>A pick was paid for and its window closed before the card was chosen: the prize comes as a gift.</summary>
    public void MakeGoodForPicks()
    {
        var cards = Settings.payed_daily_bonus.FindAll(card => card.ureward.coins > 0 || card.ureward.spins > 0);
        for (; Data.PaidPicks > 0 && cards.Count > 0 && Player.Gifts.HasRoom; Data.PaidPicks--)
        {
            Player.Gifts.AddSupport(cards[Roll(cards.Count)].ureward);
        }
    }

    /// <summary>Midnight UTC: new quests and a new allowance of statues.</summary>
    private void StartDay()
    {
        var isNew = Data.Day < Game.Today;
        if (isNew)
        {
            Data.Day = Game.Today;
            Player.Statues.RenewAllowance();
        }

        if (isNew || Player.Quests.AreMissing)
        {
            Player.Quests.Renew();
        }
    }

    private void PickBonus(bool isFree)
    {
        var day = Player.DueDay(Data.BonusDay);
        if (isFree ? day == 0 : Data.PaidPicks <= 0)
        {
            Push("last_day_daily_bonus");
            Game.Log($"Player {Player.DbId}: no pick of the daily bonus is due; refused.");
            return;
        }

        if (isFree)
        {
            Data.BonusDay = day;
            Push("last_day_daily_bonus");
        }
        else
        {
            Data.PaidPicks--;
        }

        var cards = isFree ? Settings.regular_daily_bonus : Settings.payed_daily_bonus;
        var card = Roll(cards.Count);
        var prize = Player.Rewards.Collect(isFree ? SettingRewardType.daily_bonus : SettingRewardType.daily_bonus_payed, cards[card].ureward);
        Call("onReqUseDailyBonus", card);
        Player.Rewards.Draw(prize);
        Player.Analytics.CountBonus(cards[card].id, isFree, Game.Today);
        Player.Quests.Advance(QuestType.daily_quest_type_play_daily_bonus);
    }

    private void ClaimCalendar()
    {
        var week = Settings.rewards_calendar_weeks_progress;
        var day = Player.DueDay(Data.CalendarDay);
        if (!Settings.rewards_calendar_enabled || week.Count == 0 || day == 0 || ShownLevel < Settings.level_rewards_calendar)
        {
            Push("rewards_calendar_last_day");
            return;
        }

        List<Reward> rewards = [Player.Rewards.Collect(SettingRewardType.weeks_reward_calendar, week[Data.CalendarWeek % week.Count].ureward)];
        var gift = Settings.rewards_calendar_main_progress.Find(row => row.day == Data.CalendarProgress + 1);
        if (gift is not null)
        {
            rewards.Add(Player.Rewards.Collect(SettingRewardType.reward_calendar, gift.ureward));
        }

        Player.Rewards.Draw(rewards);
        Data.CalendarProgress = gift is not null && gift == Settings.rewards_calendar_main_progress[^1] ? 0 : Data.CalendarProgress + 1;
        Data.CalendarWeek = (Data.CalendarWeek + 1) % week.Count;
        Data.CalendarDay = day;
        Data.CalendarNews = Now + CalendarDelay;
    }

    /// <summary>The popup still needs the day that the reward was claimed for when the reward arrives.</summary>
    private void PushCalendar()
    {
        if (Data.CalendarNews > 0 && Now >= Data.CalendarNews)
        {
            Data.CalendarNews = 0;
            Push("rewards_calendar_progress");
            Push("rewards_calendar_weeks_progress");
            Push("rewards_calendar_last_day");
        }
    }

    private void SetBonusDay(long day)
    {
        Data.BonusDay = day;
        Push("last_day_daily_bonus");
    }

    private void SetCalendarDay(long day)
    {
        Data.CalendarDay = day;
        Push("rewards_calendar_last_day");
    }

    public sealed class State
    {
        public long Day { get; set; }
        public long BonusDay { get; set; }
        public int PaidPicks { get; set; }
        public int CalendarProgress { get; set; }
        public int CalendarWeek { get; set; }
        public long CalendarDay { get; set; }

        /// <summary>When the client hears of the next day's reward; 0 while it need not.</summary>
        public long CalendarNews { get; set; }
    }
}
