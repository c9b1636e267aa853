namespace Velmora.Game;

/// <summary>The statues and puzzles that the player collects.</summary>
public sealed class CollectionsWindow : Window, IBuiltSoon
{
    public ScrollView? scrollRect1 { get; set; }

    /// <summary>The puzzle panel waits for its animation; the list stays still until then.</summary>
    public bool isNeedAnim { get; set; }

    protected override bool IsReported => false;

    public void DeactivateButtons(bool isEnabled)
    {
    }

    /// <summary>There is no page of puzzles yet: a new piece leads on at once.</summary>
    public void ClickOnPuzzlesButton()
    {
        if (isNeedAnim)
        {
            isNeedAnim = false;
            Messages.Send(MsgName.HUD_BLOCK_INPUT, false);
            After(1, () =>
            {
                gameManager!.windowsManager!.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
                Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.CompletePopup, new CompletePopupData(CompleteState.PUZZLE_PIECE, null), false);
            });
        }
    }

    public void CheckCollectionsFUE()
    {
        if (!FUEManager.Instance.IsPlaying() && !isNeedAnim)
        {
            FUEManager.Instance.FUESettings.CheckCollectionsTutorialByCards(fromCollectionsWindow: true, needWait: false);
        }
    }
}
