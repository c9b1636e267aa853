using System.Globalization;
using System.Numerics;

namespace Velmora.Engine;

/// <summary>A line that the player types. Its label should be aligned to the left and not read markup.</summary>
public sealed class TextField : Widget, IPointerDown, ITyped
{
    private const float BlinkSeconds = 0.5f;

    private string _value = "";
    private int _caretAt;
    private bool _allSelected;
    private double _shownSince;

    public event Action<string>? Changed;

    /// <summary>Enter was pressed.</summary>
    public event Action<string>? Submitted;

    [FromTemplate] public Text Label { get; set; } = null!;

    /// <summary>Shown while nothing is typed; may be missing.</summary>
    public SceneObject? Placeholder { get; set; }

    /// <summary>A thin bar inside the label; blinks while the field has the keyboard.</summary>
    public SceneObject? Caret { get; set; }

    /// <summary>Lies behind the label while everything is selected; may be missing.</summary>
    public SceneObject? Selection { get; set; }

    public int MaxLength { get; set; } = 100;

    /// <summary>The only characters taken; empty takes all.</summary>
    public string Allowed { get; set; } = "";

    /// <summary>Whether a line may stand in the field; asked for each character that is typed, with the line as it would be.</summary>
    public Func<string, bool>? Accepts { get; set; }

    public bool HasKeyboard { get; private set; }

    public string Value
    {
        get => _value;
        set
        {
            _caretAt = 0;
            _allSelected = false;
            Replace("", value);
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!CanAnswer)
        {
            return;
        }

        _allSelected = false;
        Stage.Input.Typing = this;
        _caretAt = NearestCaret((Label.Object.ToLocal(pointer.Position) - Label.Object.RectMin).X);
        ShowCaret();
    }

    public void OnTyped(string text)
    {
        var (before, after) = Split();
        Replace(before, text, after);
    }

    public void OnKey(Key key)
    {
        var (before, after) = Split();
        switch (key)
        {
            case Key.Backspace when _allSelected || before.Length == 0:
            case Key.Delete when _allSelected || after.Length == 0:
                Replace(before, "", after);
                break;
            case Key.Backspace:
                Replace(before[..LetterBefore(before.Length)], "", after);
                break;
            case Key.Delete:
                Replace(before, "", after[StringInfo.GetNextTextElementLength(after)..]);
                break;
            case Key.Left:
                MoveCaret(LetterBefore(_caretAt));
                break;
            case Key.Right when _caretAt < _value.Length:
                MoveCaret(_caretAt + StringInfo.GetNextTextElementLength(_value.AsSpan(_caretAt)));
                break;
            case Key.Home:
                MoveCaret(0);
                break;
            case Key.End:
                MoveCaret(_value.Length);
                break;
            case Key.SelectAll:
                _allSelected = _value.Length > 0;
                ShowCaret();
                break;
            case Key.Copy:
                Stage.Device.Clipboard.Text = _value;
                break;
            case Key.Cut:
                Stage.Device.Clipboard.Text = _value;
                Value = "";
                break;
            case Key.Paste:
                OnTyped(Stage.Device.Clipboard.Text ?? "");
                break;
            case Key.Enter:
                Stage.Input.Typing = null;
                Submitted?.Invoke(_value);
                break;
        }
    }

    public void OnTypingFocus(bool focused)
    {
        HasKeyboard = focused;
        _allSelected = false;
        ShowCaret();
    }

    protected override void OnCreated()
    {
        Label.ReadsMarkup = false;
        Label.Value = _value;
        ShowCaret();
    }

    protected override void OnUpdate()
    {
        if (HasKeyboard)
        {
            Caret?.SetActive(!_allSelected && (int)((Clock.RealNow - _shownSince) / BlinkSeconds) % 2 == 0);
        }
    }

    private (string Before, string After) Split() => _allSelected ? ("", "") : (_value[.._caretAt], _value[_caretAt..]);

    private int LetterBefore(int at)
    {
        // Letters of several characters, such as an accented or pictured one, go as a whole.
        var starts = StringInfo.ParseCombiningCharacters(_value[..at]);
        return starts.Length == 0 ? 0 : starts[^1];
    }

    private void Replace(string before, string typed, string after = "")
    {
        var room = Math.Max(0, MaxLength - before.Length - after.Length);
        var taken = string.Concat(typed.Where(c => !char.IsControl(c) && (Allowed.Length == 0 || Allowed.Contains(c, StringComparison.Ordinal))));
        if (taken.Length > room)
        {
            taken = taken[..room];
            if (taken.Length > 0 && char.IsHighSurrogate(taken[^1]))
            {
                taken = taken[..^1];
            }
        }

        if (Accepts is { } accepts)
        {
            taken = taken.Aggregate("", (kept, c) => accepts(before + kept + c + after) ? kept + c : kept);
        }

        var now = before + taken + after;
        _allSelected = false;
        _caretAt = before.Length + taken.Length;
        var differs = now != _value;
        _value = now;
        if (Label is not null)
        {
            Label.Value = now;
            ShowCaret();
        }

        if (differs)
        {
            Changed?.Invoke(now);
        }
    }

    private void MoveCaret(int to)
    {
        _allSelected = false;
        _caretAt = to;
        ShowCaret();
    }

    private int NearestCaret(float x)
    {
        var best = 0;
        var distance = Math.Abs(x);
        for (var at = 0; at < _value.Length;)
        {
            at += StringInfo.GetNextTextElementLength(_value.AsSpan(at));
            var from = Math.Abs(Label.WidthOf(_value[..at]) - x);
            if (from < distance)
            {
                (best, distance) = (at, from);
            }
        }

        return best;
    }

    private void ShowCaret()
    {
        _shownSince = Clock.RealNow;
        Placeholder?.SetActive(_value.Length == 0 && !HasKeyboard);
        Selection?.SetActive(_allSelected);
        if (Selection is not null && _allSelected)
        {
            Selection.Size = new Vector2(Label.WidthOf(_value), Selection.Size.Y);
        }

        if (Caret is not null)
        {
            Caret.SetActive(HasKeyboard && !_allSelected);
            Caret.AnchoredPosition = new Vector2(Label.WidthOf(_value[.._caretAt]), Caret.AnchoredPosition.Y);
        }
    }
}
