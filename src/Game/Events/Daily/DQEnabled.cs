namespace Velmora.Game;

/// <summary>The day has quests left to play.</summary>
public sealed class DQEnabled : Condition
{
    private const int QuestsADay = 5;

    public override bool IsReady()
    {
        if (GameManager.account is not { daily_quests.Count: > 0 } account || DateTimeUtils.GetSecondsToEndOfDay(account.getServerTime()) <= 0)
        {
            return false;
        }

        if (account.GetCompletedQuestCount() != QuestsADay)
        {
            return true;
        }

        // The popup stays away, but the player can still look at what was done.
        if (account.isFueCompleted(Account.GiftOutOfSpins))
        {
            Messages.Send(MsgName.SHOW_DAILY_QUEST_BUTTON, true);
        }

        return false;
    }
}
