namespace Velmora.Game;

/// <summary>Today's reward of the calendar has not been claimed.</summary>
public sealed class RewardCalendar : Condition
{
    public override bool IsReady() =>
        GameManager.gameSettings is { rewards_calendar_enabled: true, rewards_calendar_weeks_progress.Count: > 0 } settings
        && GameManager.account is { } account
        && account.getServerDay() > account.rewards_calendar_last_day
        && account.level + 1 >= settings.level_rewards_calendar;
}
