/*
 * Opens with a sound and a swelling panel and closes by either of two optional buttons.
 * CloseWindow ends the base window first, then lets Leave dispose of it, then brings the HUD back
 * for the page shown.
 */
namespace Velmora.Game;

/// <summary>A window whose world is still being built: it can be looked at and closed.</summary>
public abstract class BuiltSoonWindow : Window, IBuiltSoon
{
    public Button? closeButton { get; set; }

    public Button? crossButton { get; set; }

    public SceneObject? panel { get; set; }

    public override void Init()
    {
        base.Init();
        // Cleared first, so a repeated Init does not close twice per tap.
        closeButton?.RemoveAllListeners();
        closeButton?.AddListener(CloseWindow);
        crossButton?.RemoveAllListeners();
        crossButton?.AddListener(CloseWindow);
    }

    public override void OpenWindow()
    {
        base.OpenWindow();
        AudioController.Instance?.PlayOneShot("open_UI_sfx");
        if (panel is not null)
        {
            panel.LocalScale = new(0.6f);
            Tween.Scale(panel, 1, 0.35f).Ease(Ease.OutBack);
        }
    }

    public override void CloseWindow()
    {
        // A tap on a window no longer open plays no sound.
        if (!IsOpen)
        {
            return;
        }

        base.CloseWindow();
        AudioController.Instance?.PlayOneShot("closing_UI_sfx");
        var windows = gameManager?.windowsManager;
        Leave(windows);
        // The village gets its whole HUD, other pages just the top.
        if (windows?.currentState == WindowsManager.States.Village)
        {
            gameManager!.hudManager?.ShowAll();
        }
        else
        {
            gameManager?.hudManager?.ShowTop(true);
        }
    }

    protected virtual void Leave(WindowsManager? windows) => windows?.DestroyWindow(this);
}
