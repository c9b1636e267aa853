/*
 * Puts the helpers screen in place of the slot machine and brings the machine back on leaving.
 * OpenWindow blocks the HUD, hides the menus, closes the slots window and only then starts the
 * controller. CloseWindow and GoToStore both go through Leave, which undoes this and destroys the
 * window; they differ only in what they open or show afterwards.
 */
namespace Velmora.Game;

/// <summary>The helpers at home: choose one, feed it potions.</summary>
public sealed class HelpersWindow : Window
{
    private const float ReferenceHeight = 2048;

    private SceneObject? _backgroundTR;
    /// <summary>
    /// Belongs to the slots window and is looked up once in Init; without it the updates below are
    /// skipped.
    /// </summary>
    private HelperButton? _helperButton;

    /// <summary>The helper grows on tall screens.</summary>
    private SceneObject? _stage;

    [FromTemplate] public HelpersController helpersController { get; set; } = null!;

    private WindowsManager? Windows => gameManager?.windowsManager;

    public override void Init()
    {
        base.Init();
        _helperButton = Windows?.slotsWindow?.helperButton;
    }

    public override void OpenWindow()
    {
        gameManager!.helpersWindowIsOpen = true;
        GameManager.account!.isNewHelperUnlock = false;
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
        gameManager.hudManager?.ShowMenuButton(false);
        Windows?.bottomMenu?.ShowBottomMenu(false);
        if (_backgroundTR is not null)
        {
            Windows?.CheckSmallestCanvasMatch(_backgroundTR);
        }

        // Up to a height of 2048 the scale is 1; 2253 gives about 1.1, and from about 2458 on it
        // stays at 1.2.
        _stage?.LocalScale = new(Math.Clamp(Object.Size.Y / ReferenceHeight, 1, 1.2f));
        base.OpenWindow();
        gameManager.hudManager?.notificationController?.RemoveAllNotificationByType(NotificationType.Slot);
        Windows?.slotsWindow?.CloseWindow();
        helpersController.Init(gameManager);
    }

    public override void CloseWindow()
    {
        // Must precede the tab change, so that the slots window is already open when the strip is
        // asked to move.
        Leave();
        Windows?.OpenTabByType(WindowsManager.States.Slot, ignorePopupOpened: false);
        Windows?.bottomMenu?.ShowBottomMenu(true);
        _helperButton?.TryShowCurrentHelperPotionCloud();
    }

    /// <summary>The button beside the slot machine shows the helper chosen here.</summary>
    public void UpdateCurrentHelper()
    {
        if (_helperButton is { } button && button.CurrentHelperId != GameManager.account?.currentHelperID)
        {
            button.UpdateHelper();
        }
    }

    public void ClickOnBackButton()
    {
        // Leaving is refused while a potion is being dragged.
        if (helpersController.CantClickOnButtons)
        {
            return;
        }

        CloseWindow();
    }

    /// <summary>The store opens next; it moves the strip.</summary>
    public void GoToStore()
    {
        Leave();
        Windows?.bottomMenu?.ShowBottomMenu(true);
    }

    private void Leave()
    {
        if (Windows is { currentState: WindowsManager.States.Slot, slotsWindow: { IsOpen: false } slots })
        {
            // Not the move that follows: something may hold the strip.
            slots.OpenWindow();
        }

        base.CloseWindow();
        gameManager!.helpersWindowIsOpen = false;
        helpersController.StopTimer();
        UpdateCurrentHelper();
        gameManager.hudManager?.ShowTop(true);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        // Comes last, as the steps above still use the controller and this window.
        Windows?.DestroyWindow<HelpersWindow>();
    }
}
