namespace Velmora.Game;

/// <summary>
/// A checkpoint: whoever leaves the game after it goes on here, and finds the screens as they were. So it names what has to be open.
/// </summary>
public sealed class SaveFUEProgressNode : ActionNode
{
    public WindowsManager.States WindowState { get; set; } = WindowsManager.States.Default;

    public WindowTypes OpenedWindow { get; set; } = WindowTypes.Default;

    public PopupTypes OpenedPopup { get; set; } = PopupTypes.Default;

    /// <summary>The next pause is left out for who comes back.</summary>
    public bool SkipPauseNodeAfterCheckpoint { get; set; }

    /// <summary>The next wait for a spin is left out for who comes back.</summary>
    public bool SkipWaitForSpinAfterCheckpoin { get; set; }

    /// <summary>Its number, from 1; 0 for its place among the list's checkpoints.</summary>
    public int CheckpointNumber { get; set; }

    /// <summary>Another checkpoint counts as reached instead; 0 for this one.</summary>
    public int SpecificStageNumber { get; set; }

    /// <summary>Whoever leaves after it goes on at the checkpoint before.</summary>
    public bool cantSaveCheckpointNumberToServer { get; set; }

    protected override void Start()
    {
        if (!Settings.IsStartedFromCheckpoint)
        {
            if (!cantSaveCheckpointNumberToServer)
            {
                ParentStage.Reach(SpecificStageNumber != 0 ? SpecificStageNumber : CheckpointNumber != 0 ? CheckpointNumber : ParentStage.CheckpointNumber);
            }

            Finish();
            return;
        }

        Settings.IsStartedFromCheckpoint = false;
        Settings.SkipPauseNodeAfterCheckpoint = SkipPauseNodeAfterCheckpoint;
        Settings.SkipWaitForSpinAfterCheckpoint = SkipWaitForSpinAfterCheckpoin;
        if (WindowState == WindowsManager.States.Default)
        {
            OpenWindows();
        }
        else
        {
            GoTo(WindowState, OpenWindows);
        }
    }

    private void OpenWindows()
    {
        OpenWindow(OpenedWindow);
        if (OpenedPopup == PopupTypes.Default)
        {
            Finish();
            return;
        }

        GetPopup(OpenedPopup, popup =>
        {
            popup.wasOpenedAutomatically = true;
            popup.Open();
            Await(() => popup.CurrentState == PopupState.Open, Finish, $"the popup {OpenedPopup}");
        });
    }
}
