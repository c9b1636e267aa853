namespace Velmora.Game;

/// <summary>Requests of the debug panel; what they do comes back as properties.</summary>
public sealed partial class Account
{
    public void cheatsResetProgress() => baseCall("cheatsResetProgress");

    public void cheatsResetFuelBar() => baseCall("cheatsResetFuelBar");

    public void cheatsSetSpins(int count) => baseCall("cheatsSetSpins", count);

    public void cheatsSetCoins(ulong count) => baseCall("cheatsSetCoins", count);

    public void cheatsAllDQComplete() => baseCall("cheatsAllDQComplete");

    public void cheatsLevelUp() => baseCall("cheatsLevelUp");

    /// <summary>Chooses a table of spin results, not an amount; the tutorial does it too.</summary>
    public void cheatsSetBalance(int balance) => baseCall("cheatsSetBalance", balance);

    public void cheatAddShield() => baseCall("cheatAddShield");

    public void cheatResetDailyBonus() => baseCall("cheatResetDailyBonus");

    public void cheatBoomBuilding(int bld) => baseCall("cheatBoomBuilding", bld);

    public void cheatSuicide() => baseCall("cheatSuicide");

    public void cheatAddSupportGift() => baseCall("cheatAddSupportGift");

    public void cheatNewDailyQuests() => baseCall("cheatNewDailyQuests");

    public void cheatNewRewardCalendarDay() => baseCall("cheatsRewardCalendarNewDay");

    public void cheatsRewardCalendarOldDay() => baseCall("cheatsRewardCalendarOldDay");

    public void cheatsWorldComlete() => baseCall("cheatsWorldComlete");
}
