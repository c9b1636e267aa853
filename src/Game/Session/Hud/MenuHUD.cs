/*
 * Shows the menu button once the player may have it and toggles the menu window on a tap. Init
 * hooks OpenMenu to the button, and Show turns into Hide until the tutorial step is completed or
 * ShowFromWayToGoPopup has unlocked it. A tap that comes while the game is busy is handed to
 * gm.turns.Later instead of being dropped.
 */
namespace Velmora.Game;

/// <summary>The button that opens and closes the menu, with the badge of all news.</summary>
public sealed class MenuHUD : HUDElement
{
    /// <summary>Shown before the primary tutorial is over.</summary>
    private bool _canShow;

    private SortingOrder? _canvas;

    public Button? button { get; set; }

    public TutorialInteractingElement? _tutorialButtonFUE { get; set; }

    public SceneObject? notification { get; set; }

    public Text? nitificationCount { get; set; }

    public override void Init(GameManager gm, WindowsManager? wm)
    {
        base.Init(gm, wm);
        _canvas = Object.Get<SortingOrder>();
        button ??= Object.GetInChildren<Button>();
        // Removing first keeps a single listener when Init runs again; with two, one tap would run
        // the toggle twice.
        button?.RemoveListener(OpenMenu);
        button?.AddListener(OpenMenu);
    }

    public override void Show()
    {
        if (_canShow || GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == true)
        {
            base.Show();
        }
        else
        {
            Hide();
        }
    }

    public void ShowFromWayToGoPopup()
    {
        _canShow = true;
        Show();
    }

    public void AddToAhead(bool ahead) => _canvas.SetAhead(ahead);

    public void OpenMenu()
    {
        if (_gm is not { } gm || _wm is not { } wm)
        {
            return;
        }

        // On the slot screen, auto spin or a turning machine also puts the tap off. A missing
        // machine gives null, not false, and so doesn't hold it back.
        if (!gm.turns.May(Act.Touch | Act.Move | Act.Build)
            || (wm.currentState == WindowsManager.States.Slot && (gm.isAutoSpin || wm.slotsWindow?.slotMachine?.IsNotSpinning() == false)))
        {
            gm.turns.Later(OpenMenu);
            return;
        }

        ButtonClickAnalytics.Report("HUD_Menu_Button");
        _tutorialButtonFUE?.TapInTutorial();

        if (wm.GetWindow<MenuWindow>() is { IsOpen: true } menu)
        {
            menu.CloseWindow();
        }
        else
        {
            wm.OpenWindow<MenuWindow>(autoOpen: false);
        }
    }
}
