/*
 * Turns a press into the start of a shuffle, for the free table or the bought one. The press
 * lowers the button and slides the window's bottom panel away; the release locks the button, and
 * when it has risen again Go swaps the normal look for the active one and asks the window to
 * shuffle. The purchase error and cancel messages, subscribed on creation, lead back to the state
 * before the press for the bought looks.
 */
namespace Velmora.Game;

/// <summary>Starts a pick: the free one, or one that is bought. Once released it stays down until the purchase fails.</summary>
public sealed class DailyBonusButton : Behaviour, IPointerDown, IPointerUp
{
    private const float PressedHeight = -40;

    private bool isFree;
    private SceneObject? freeNormalButton;
    private SceneObject? freeActiveButton;
    private SceneObject? payedNormalButton;
    private SceneObject? payedActiveButton;
    private TutorialInteractingElement? _tutorialButtonFUE;
    private bool _isPressed;

    /// <summary>A release has been handled.</summary>
    public bool isClicked { get; private set; }

    private SceneObject Normal => (isFree ? freeNormalButton : payedNormalButton)!;

    private SceneObject Active => (isFree ? freeActiveButton : payedActiveButton)!;

    private DailyBonusWindow Window => Object.GetInParents<DailyBonusWindow>()!;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (isClicked)
        {
            return;
        }

        _isPressed = true;
        AudioController.Instance?.PlayOneShot("tab_button_sfx");
        SetHeight(Normal, PressedHeight, 0.1f);
        if (isFree)
        {
            Window.HideFreeBottomPanel(true);
        }
        else
        {
            Window.HidePaidBottomPanel(true);
        }
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        // A release counts only after a press that this button accepted, so a pointer pressed
        // elsewhere and let go here starts nothing.
        if (isClicked || !_isPressed)
        {
            return;
        }

        isClicked = true;
        _tutorialButtonFUE?.TapInTutorial();

        SetHeight(Normal, 0, 0.1f).OnComplete(Go);
    }

    public void OnPayedError()
    {
        (isClicked, _isPressed) = (false, false);
        // The flags are already cleared here; without both bought looks there is nothing else to
        // put back.
        if (payedNormalButton is null || payedActiveButton is null)
        {
            return;
        }

        foreach (var look in new[] { payedNormalButton, payedActiveButton })
        {
            // A tween that still runs would go on moving the look after its height is set to 0, so
            // it is killed first.
            Tween.Kill(look);
            look.LocalPosition = look.LocalPosition with { Y = 0 };
        }

        payedActiveButton.Parent!.SetActive(false);
        payedNormalButton.Parent!.SetActive(true);
        Window.HidePaidBottomPanel(false);
    }

    public void OnPayedCancel() => OnPayedError();

    protected override void OnCreated()
    {
        Messages.Subscribe(MsgName.BUY_PRODUCT_ERROR, this, OnPayedError);
        Messages.Subscribe(MsgName.BUY_PRODUCT_CANCEL, this, OnPayedCancel);
    }

    private static Tween SetHeight(SceneObject look, float height, float seconds) =>
        Tween.MoveLocal(look, look.LocalPosition with { Y = height }, seconds);

    private void Go()
    {
        Normal.Parent!.SetActive(false);
        Active.Parent!.SetActive(true);
        if (isFree)
        {
            Window.ShuffleFree();
        }
        else
        {
            Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(true, "dailybonus", "mainscene");
            Window.ShufflePayed();
        }
    }
}
