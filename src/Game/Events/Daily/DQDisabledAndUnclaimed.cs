namespace Velmora.Game;

/// <summary>There are no quests, and none are left from before.</summary>
public sealed class DQDisabledAndUnclaimed : Condition
{
    public override bool IsReady() => GameManager.gameSettings is { daily_quest_enabled: false } && GameManager.account is { daily_quests.Count: 0 };
}
