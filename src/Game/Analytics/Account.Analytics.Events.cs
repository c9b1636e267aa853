namespace Velmora.Game;

/// <summary>Reports on live events and daily things.</summary>
public sealed partial class Account
{
    /// <summary>Places in a tournament behind the tenth count as one.</summary>
    private int ReportedPlace => tournament_place is >= 1 and <= 10 ? (int)tournament_place : 11;

    /// <summary>The tournament that is over, or the last one the player took part in.</summary>
    private int ReportedTournament => tournament_id != 0 ? tournament_id : Core.Instance.localStorage?.user?.lastTournamentID ?? 0;

    public void analyticsDailyTask(Quest quest, DQAction action)
    {
        if (GameManager.gameSettings?.daily_quests.Find(row => row.id == quest.quest_id) is { } row)
        {
            var claimed = GetCompletedQuestCount();
            Report(AnalyticsEvents.DailyTask, new(
                row.type, action, daily_quests.Count(known => known.Has(StatusMask.Completed)), claimed, claimed >= GetDailyQuestCount()));
        }
    }

    /// <param name="rewards">The day's own reward, then the week's gift when it is due.</param>
    public void analyticsReawrdCalendar(List<TReward> rewards)
    {
        for (var i = 0; i < rewards.Count; i++)
        {
            if (rewards[i].elements is not [var first, .. var others])
            {
                continue;
            }

            var isCapsule = others.Count > 0;
            Report(AnalyticsEvents.RewardCalendar, new(
                isCapsule ? "chest" : first.type.ToString(),
                isCapsule ? 1 : (int)first.amount,
                rewards_calendar_weeks_progress + 1,
                i == 1 ? rewards_calendar_progress + 1 : 0));
        }
    }

    /// <param name="isOver">The popup is about the last tournament, not about the one that runs.</param>
    public void analyticsTournamentShowUp(bool isAuto, string popupID, bool isOver = false)
    {
        var left = isOver ? 0 : (GameManager.gameSettings?.GetActiveTournament(current_tournament_type)?.end_time ?? 0) - (long)getServerTime();
        var (type, id) = isOver ? (tournament_type, tournament_id) : (current_tournament_type, current_tournament_id);
        Report(AnalyticsEvents.TournamentShowUp, new(isAuto, left > 0 ? (int)left : -1, type, id, popupID));
    }

    public void analyticsTournamentEnd() =>
        Report(AnalyticsEvents.TournamentEnd, new(tournamentSymbols, ReportedPlace, current_tournament_type, ReportedTournament));

    public void analyticsTournamentProgress(string source, long amount) => Report(AnalyticsEvents.TournamentProgress, new(
        source,
        (int)amount,
        tournamentSymbols,
        GameManager.gameSettings?.GetClaimedBoxesCount(tournamentSymbols) ?? 0,
        current_tournament_type,
        tournament_id));

    public void analyticsFuelBar(FuelBarKind kind, FuelBarCheckpoint checkpoint, string symbols, int amount) =>
        Report(AnalyticsEvents.FuelBar, new(kind, checkpoint, symbols, amount));

    /// <param name="timeToEnd">Seconds.</param>
    public void analyticsIslandBonusStatus(IslandBonusStep status, int timeToEnd) =>
        Report(AnalyticsEvents.IslandBonusStatus, new(status, timeToEnd));
}
