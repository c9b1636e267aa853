/*
 * Notices when the device's keyboard appears or goes, and lets an animator make room for it.
 * InputManager sits on the engine component's object, compares the device's state with its own in
 * OnUpdate and raises an event on a difference. ScreenKeyboardAnimator listens while enabled and
 * sets its two flags by the manager's ActiveInputType.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Which of the overlay's fields is typed in.</summary>
public enum InputFieldType
{
    None = 0,
    Email = 1,
    Code = 2,
}

/// <summary>Watches the keyboard that the screen may show, while the overlay is open.</summary>
public sealed class InputManager : Behaviour
{
    public event Action? KeyboardVisibilityChangedEvent;

    public static InputManager Instance => TembricIdEngineComponent.Instance.Object.GetOrAdd<InputManager>();

    public bool IsKeyboardVisible { get; private set; }

    public InputFieldType ActiveInputType { get; set; }

    public static bool HasInstance() => TembricIdEngineComponent.Find<InputManager>() is not null;

    protected override void OnUpdate()
    {
        if (IsKeyboardVisible != Stage.Device.Facts.IsKeyboardShown)
        {
            // Flipped before the event, so that listeners read the new state.
            IsKeyboardVisible = !IsKeyboardVisible;
            KeyboardVisibilityChangedEvent?.Invoke();
        }
    }
}

/// <summary>Makes room for the screen's keyboard.</summary>
public sealed class ScreenKeyboardAnimator : Behaviour
{
    public const string ANIMATOR_PARAMETER_NAME_EMAIL_VISIBLE = "EmailKeyboard";
    public const string ANIMATOR_PARAMETER_NAME_CODE_VISIBLE = "CodeKeyboard";

    [FromTemplate] public Animator Animator { get; set; } = null!;

    protected override void OnEnabled() => InputManager.Instance.KeyboardVisibilityChangedEvent += Follow;

    protected override void OnDisabled()
    {
        // Instance would create a missing manager just to unsubscribe from it; HasInstance looks
        // without creating one.
        if (InputManager.HasInstance())
        {
            InputManager.Instance.KeyboardVisibilityChangedEvent -= Follow;
        }
    }

    private void Follow()
    {
        var keyboard = InputManager.Instance;
        // With the keyboard hidden or the type None both flags are false; shown with Email, only
        // this one is true.
        Animator.SetFlag(ANIMATOR_PARAMETER_NAME_EMAIL_VISIBLE, keyboard is { IsKeyboardVisible: true, ActiveInputType: InputFieldType.Email });
        Animator.SetFlag(ANIMATOR_PARAMETER_NAME_CODE_VISIBLE, keyboard is { IsKeyboardVisible: true, ActiveInputType: InputFieldType.Code });
    }
}
