namespace Velmora.Game;

/// <summary>The comic about the calendar has not been shown.</summary>
public sealed class ComicsCondition : Condition
{
    public override bool IsReady() => GameManager.account?.isFueCompleted(Account.CalendarComicShowed) == false;
}
