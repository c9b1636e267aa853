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

    /// <summary>To an empty place, with all that lies before it built. Only a new session shows it.</summary>
    public void cheatTravel(int world, int location) => baseCall("cheatTravel", world, location);

    /// <summary>The live event of this key begins now, for everybody.</summary>
    public void cheatStartEvent(string event_key) => baseCall("cheatStartEvent", event_key);
}
