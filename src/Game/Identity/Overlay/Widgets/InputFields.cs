/*
 * Checks what the player types as an e-mail address or a six-digit code. Both fields wrap a
 * TextField, redraw themselves in OnChanged and then raise ValueChangedEvent, by which a window
 * can keep its submit button in step. Each also tells the InputManager which kind of input is
 * active when it is enabled. A window asks IsTextValid or IsCodeValid before it takes the value.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Takes an e-mail address. Whether it is one shows when the player has left the field.</summary>
public sealed partial class EmailInputField : Behaviour
{
    public const string ANIMATOR_PARAMETER_NAME_FOCUS = "Focus";
    public const string ANIMATOR_PARAMETER_NAME_VALID = "Valid";
    public const string ANIMATOR_PARAMETER_NAME_INVALID = "Invalid";

    private static readonly Regex _validEmailRegex = ValidEmail();

    private bool _isInputFocused;

    public event Action? ValueChangedEvent;

    [FromTemplate] public TextField Field { get; set; } = null!;

    [FromTemplate] public Animator PlaceholderAnimator { get; set; } = null!;

    [FromTemplate] public Animator ValidationAnimator { get; set; } = null!;

    public void SetText(string text)
    {
        // The same text is not assigned again, so OnChanged is called directly; the animators and
        // the listeners are brought up to date either way.
        if (Field.Value == text)
        {
            OnChanged(text);
        }
        else
        {
            Field.Value = text;
        }
    }

    /// <summary>Without the space that comes along when an address is pasted, or completed by a keyboard.</summary>
    public string GetText() => Field.Value.Trim();

    public bool IsTextValid() => _validEmailRegex.IsMatch(GetText());

    public void SetInteractable(bool isInteractable) => Field.Interactable = isInteractable;

    /// <summary>Shakes its head at what was typed, and takes the keyboard back.</summary>
    public void AskAgain() => Field.AskAgain();

    protected override void OnCreated() => Field.Changed += OnChanged;

    protected override void OnEnabled() => InputManager.Instance.ActiveInputType = InputFieldType.Email;

    protected override void OnUpdate()
    {
        // Focus is compared on each update, and the animators are touched only when it has
        // changed.
        if (_isInputFocused != Field.HasKeyboard)
        {
            _isInputFocused = Field.HasKeyboard;
            UpdateAnimators();
        }
    }

    [GeneratedRegex("""^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}\z""")]
    private static partial Regex ValidEmail();

    private void OnChanged(string text)
    {
        UpdateAnimators();
        ValueChangedEvent?.Invoke();
    }

    private void UpdateAnimators()
    {
        var isEmpty = Field.Value.Length == 0;
        // While the field is empty or being typed in, both the valid and the invalid mark are off.
        var isShown = !isEmpty && !_isInputFocused;
        PlaceholderAnimator.SetFlag(ANIMATOR_PARAMETER_NAME_FOCUS, !isEmpty || _isInputFocused);
        ValidationAnimator.SetFlag(ANIMATOR_PARAMETER_NAME_VALID, isShown && IsTextValid());
        ValidationAnimator.SetFlag(ANIMATOR_PARAMETER_NAME_INVALID, isShown && !IsTextValid());
    }
}

/// <summary>Takes the six digits of a mailed code, each in a cell of its own.</summary>
public sealed partial class CodeInputField : Behaviour
{
    private static readonly Regex _validCodeRegex = ValidCode();

    public event Action? ValueChangedEvent;

    [FromTemplate] public TextField Field { get; set; } = null!;

    [FromTemplate] public List<Text> Cells { get; set; } = [];

    /// <summary>Mark the cell that is filled next.</summary>
    [FromTemplate] public List<SceneObject> Placeholders { get; set; } = [];

    public void ClearCode()
    {
        if (Field.Value.Length == 0)
        {
            OnChanged("");
        }
        else
        {
            Field.Value = "";
        }
    }

    /// <summary>
    /// Call it only when IsCodeValid is true, as Parse throws on an empty field or on letters. The
    /// result is a plain number: "004217" gives 4217.
    /// </summary>
    public uint GetCode() => uint.Parse(Field.Value, CultureInfo.InvariantCulture);

    public bool IsCodeValid() => _validCodeRegex.IsMatch(Field.Value);

    public void SetInteractable(bool isInteractable) => Field.Interactable = isInteractable;

    /// <inheritdoc cref="EmailInputField.AskAgain"/>
    public void AskAgain() => Field.AskAgain();

    protected override void OnCreated() => Field.Changed += OnChanged;

    protected override void OnEnabled() => InputManager.Instance.ActiveInputType = InputFieldType.Code;

    [GeneratedRegex("""^[0-9]{6}\z""")]
    private static partial Regex ValidCode();

    /// <summary>
    /// Redraws the cells before listeners hear of the change. With "12", cells 0 and 1 hold the
    /// digits, the others are blank and only placeholder 2 shows; with six placeholders, a full
    /// code leaves none showing.
    /// </summary>
    private void OnChanged(string code)
    {
        for (var i = 0; i < Cells.Count; i++)
        {
            Cells[i].Value = i < code.Length ? code[i].ToString() : "";
        }

        for (var i = 0; i < Placeholders.Count; i++)
        {
            Placeholders[i].SetActive(i == code.Length);
        }

        ValueChangedEvent?.Invoke();
    }
}

internal static class TextFieldExtensions
{
    public static void AskAgain(this TextField field)
    {
        Tween.PunchPosition(field.Object, new(18, 0), 0.4f, vibrato: 8);
        field.Focus();
    }
}
