namespace Velmora.Game;

/// <summary>Reports how far the player has come, once.</summary>
public sealed class SendAnalyticsNode : ActionNode
{
    public int TutorialStepId { get; set; }

    public string TutorialStep { get; set; } = "";

    protected override void Start()
    {
        if (ParentStage.IsNew)
        {
            Settings.SendFUEAnalytics(TutorialStepId, TutorialStep);
        }

        Finish();
    }
}
