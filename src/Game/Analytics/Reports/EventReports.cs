namespace Velmora.Game;

/// <summary>A card of the daily bonus was turned.</summary>
/// <param name="RewardType">0 coins, 1 spins, 2 potions, 3 statues: the last of them that the card brought.</param>
/// <param name="ID1">The card.</param>
/// <param name="DailyBonusType">0 for the free one.</param>
/// <param name="FreeAttempts">Today; the last two count all days.</param>
public sealed record DailyBonusParam(
    int RewardType,
    int RewardAmount,
    int ID1,
    int DailyBonusType,
    int World,
    int NewDepositor,
    int FreeAttempts,
    int PaidAttempts,
    int FreeAttemptsAll,
    int PaidAttemptsAll) : PlayerReport;

/// <summary>A tournament's popup was shown.</summary>
/// <param name="Timetoend">Seconds; -1 when the tournament is over.</param>
public sealed record TournamentShowUpParam(bool IsAuto, int Timetoend, int TournamentType, int TournamentID, string PopupID) : PlayerReport;

/// <param name="Place">11 for all places behind the tenth.</param>
public sealed record TournamentEndParam(uint FinalScore, int Place, int TournamentType, int TournamentID) : PlayerReport;

/// <summary>Symbols were won for the tournament.</summary>
/// <param name="Reward">Gifts of its bar reached so far.</param>
public sealed record TournamentProgressParam(string Source, int Amount, uint Score, int Reward, int TournamentType, int TournamentID) : PlayerReport;

/// <param name="DailyProgress">Quests done today.</param>
/// <param name="TaskBarProgress">Quests whose reward was taken.</param>
/// <param name="TaskBarReward">It was taken for all.</param>
public sealed record DailyTaskParam(
    QuestType TaskName, Account.DQAction Action, int DailyProgress, int TaskBarProgress, bool TaskBarReward) : PlayerReport;

/// <param name="RewardType">What it was, or "chest".</param>
/// <param name="Checkpoint">The week's big gift; 0 for a day's own reward.</param>
public sealed record RewardCalendarParam(string RewardType, int RewardAmount, int Day, int Checkpoint) : PlayerReport;

public enum FuelBarKind
{
    Regular = 1,
    Event = 2,
}

public enum FuelBarCheckpoint
{
    Begun = 0,
    Full = 1,
}

/// <param name="SymbolCollectType">The symbols that fill it.</param>
/// <param name="SymbolAmount">How many fill the section.</param>
public sealed record FuelBarParam(
    FuelBarKind FuelBarType, FuelBarCheckpoint FuelBarCheckpointID, string SymbolCollectType, int SymbolAmount) : PlayerReport;

public enum IslandBonusStep
{
    Started = 1,
    TimeUp = 2,
    RewardReceived = 3,
}

/// <param name="TimeToEnd">Seconds.</param>
public sealed record IslandBonusStatusParam(IslandBonusStep IslandBonusStatus, int TimeToEnd) : PlayerReport;
