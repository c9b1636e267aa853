namespace Velmora.Game;

/// <summary>The statues and puzzles that the player collects.</summary>
public sealed class CollectionsWindow : Window, IBuiltSoon
{
    public ScrollView? scrollRect1 { get; set; }

    /// <summary>The puzzle panel waits for its animation; the list stays still until then.</summary>
    public bool isNeedAnim { get; set; }

    protected override bool IsReported => false;

    public void CheckCollectionsFUE()
    {
        if (!FUEManager.Instance.IsPlaying() && !isNeedAnim)
        {
            FUEManager.Instance.FUESettings.CheckCollectionsTutorialByCards(fromCollectionsWindow: true, needWait: false);
        }
    }
}
