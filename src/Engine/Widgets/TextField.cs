/*
 * Holds a string with a caret and a selection, and edits it from pointer, typed text and keys.
 * Edits of the text all end in Replace, which filters and cuts the new part, updates the label and
 * raises Changed last. Moves without an edit go through MoveCaret or SelectAll, and ShowCaret then
 * lays out caret, selection and placeholder. Taking the keyboard only sets Stage.Input.Typing;
 * HasKeyboard follows in OnTypingFocus.
 */
using System.Globalization;

namespace Velmora.Engine;

/// <summary>A line that the player types. Its label should be aligned to the left and not read markup.</summary>
public sealed class TextField : Widget, IPointerDown, IDragged, ITyped
{
    private const float BlinkSeconds = 0.5f;

    private string _value = "";
    /// <summary>
    /// Both ends are char indexes into the value, from 0 to its length. This one moves;
    /// _selectedFrom stays put while selecting, and may lie on either side. Equal ends mean no
    /// selection.
    /// </summary>
    private int _caretAt;
    private int _selectedFrom;
    private double _shownSince;

    public event Action<string>? Changed;

    /// <summary>Enter was pressed.</summary>
    public event Action<string>? Submitted;

    [FromTemplate] public Text Label { get; set; } = null!;

    /// <summary>Shown while nothing is typed; may be missing.</summary>
    public SceneObject? Placeholder { get; set; }

    /// <summary>A thin bar inside the label; blinks while the field has the keyboard.</summary>
    public SceneObject? Caret { get; set; }

    /// <summary>Lies behind the selected part of the label; may be missing.</summary>
    public SceneObject? Selection { get; set; }

    public int MaxLength { get; set; } = 100;

    /// <summary>The only characters taken; empty takes all.</summary>
    public string Allowed { get; set; } = "";

    /// <summary>Whether a line may stand in the field; asked for each character that is typed, with the line as it would be.</summary>
    public Func<string, bool>? Accepts { get; set; }

    /// <summary>For codes, whose digits stand in places of their own: the caret stays behind the last one, what is pasted replaces all, and so does the next digit after a full code.</summary>
    public bool WritesAtEnd { get; set; }

    public bool HasKeyboard { get; private set; }

    public string Value
    {
        get => _value;
        // Goes the way of typed text, so a value set from code is filtered and cut too, the caret
        // lands at its end, and Changed comes only if the line differs.
        set => Replace("", value, "");
    }

    private int SelectionStart => Math.Min(_caretAt, _selectedFrom);

    private int SelectionEnd => Math.Max(_caretAt, _selectedFrom);

    private bool HasSelection => _caretAt != _selectedFrom;

    /// <summary>Lets the player type here.</summary>
    public void Focus()
    {
        if (CanAnswer)
        {
            Stage.Input.Typing = this;
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (CanAnswer)
        {
            Stage.Input.Typing = this;
            MoveCaret(NearestCaret(pointer), selecting: false);
        }
    }

    public void OnDragStarted(PointerEvent pointer) => OnDragged(pointer);

    public void OnDragged(PointerEvent pointer)
    {
        if (HasKeyboard)
        {
            MoveCaret(NearestCaret(pointer), selecting: true);
        }
    }

    public void OnDragEnded(PointerEvent pointer)
    {
    }

    public void OnTyped(string text)
    {
        // Selecting all first makes the new text replace a full code: with MaxLength 4, typing 5
        // after 1234 leaves 5. Empty text is left out because it stands for deleting the
        // selection.
        if (WritesAtEnd && _value.Length >= MaxLength && text.Length > 0)
        {
            SelectAll();
        }

        Replace(_value[..SelectionStart], text, _value[SelectionEnd..]);
    }

    public void OnKey(Key key, bool selecting)
    {
        switch (key)
        {
            // The condition holds for both keys and must come before the plain cases, which remove
            // one letter beside the caret.
            case Key.Backspace or Key.Delete when HasSelection:
                OnTyped("");
                break;
            case Key.Backspace:
                Replace(_value[..LetterBefore(_caretAt)], "", _value[_caretAt..]);
                break;
            case Key.Delete:
                Replace(_value[.._caretAt], "", _value[LetterAfter(_caretAt)..]);
                break;
            case Key.Left:
                // Without selecting, an arrow first collapses a selection to its near end instead
                // of stepping a letter.
                MoveCaret(HasSelection && !selecting ? SelectionStart : LetterBefore(_caretAt), selecting);
                break;
            case Key.Right:
                MoveCaret(HasSelection && !selecting ? SelectionEnd : LetterAfter(_caretAt), selecting);
                break;
            case Key.Home:
                MoveCaret(0, selecting);
                break;
            case Key.End:
                MoveCaret(_value.Length, selecting);
                break;
            case Key.SelectAll:
                SelectAll();
                break;
            case Key.Copy or Key.Cut when HasSelection:
                Stage.Device.Clipboard.Text = _value[SelectionStart..SelectionEnd];
                if (key == Key.Cut)
                {
                    OnTyped("");
                }

                break;
            case Key.Paste:
                if (WritesAtEnd)
                {
                    SelectAll();
                }

                OnTyped(Stage.Device.Clipboard.Text ?? "");
                break;
            case Key.Enter:
                // The keyboard is given up before listeners run, so one that calls Focus keeps it.
                Stage.Input.Typing = null;
                Submitted?.Invoke(_value);
                break;
        }
    }

    public void OnTypingFocus(bool focused)
    {
        HasKeyboard = focused;
        // Stays in place but drops the selection, and refreshes caret and placeholder for the new
        // focus.
        MoveCaret(_caretAt, selecting: false);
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
            // Even half seconds show the caret, odd ones hide it: 1.2 s after the last change
            // gives 2, so it is visible.
            Caret?.SetActive(!HasSelection && (int)((Clock.RealNow - _shownSince) / BlinkSeconds) % 2 == 0);
        }
    }

    private void SelectAll()
    {
        (_selectedFrom, _caretAt) = (0, _value.Length);
        ShowCaret();
    }

    private int LetterBefore(int at)
    {
        // Letters of several characters, such as an accented or pictured one, go as a whole.
        var starts = StringInfo.ParseCombiningCharacters(_value[..at]);
        return starts.Length == 0 ? 0 : starts[^1];
    }

    private int LetterAfter(int at) => at < _value.Length ? at + StringInfo.GetNextTextElementLength(_value.AsSpan(at)) : at;

    /// <summary>
    /// Only the middle part is checked; before and after are kept as given, even if they alone
    /// exceed MaxLength, when room is 0 and nothing is added.
    /// </summary>
    private void Replace(string before, string typed, string after)
    {
        var room = Math.Max(0, MaxLength - before.Length - after.Length);
        // Control characters go, so a pasted line break joins its two lines.
        var taken = string.Concat(typed.Where(c => !char.IsControl(c) && (Allowed.Length == 0 || Allowed.Contains(c, StringComparison.Ordinal))));
        if (Accepts is { } accepts)
        {
            // Each character is judged with those already kept, and a refused one is skipped: if
            // only digits are accepted, 2a3 typed after 1 asks for 12, 12a and 123, and keeps 23.
            // The cut to length comes later.
            taken = taken.Aggregate("", (kept, c) => accepts(before + kept + c + after) ? kept + c : kept);
        }

        if (taken.Length > room)
        {
            taken = taken[..room];
            // The cut may fall inside a surrogate pair; its lone first half is dropped.
            if (taken.Length > 0 && char.IsHighSurrogate(taken[^1]))
            {
                taken = taken[..^1];
            }
        }

        var now = before + taken + after;
        _caretAt = _selectedFrom = before.Length + taken.Length;
        var differs = now != _value;
        _value = now;
        // A value may be set before the label is there; OnCreated shows it then.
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

    private void MoveCaret(int to, bool selecting)
    {
        _caretAt = WritesAtEnd ? _value.Length : to;
        if (!selecting || WritesAtEnd)
        {
            _selectedFrom = _caretAt;
        }

        ShowCaret();
    }

    /// <summary>
    /// Compares the pointer with the text's width up to each letter's end, so the caret never lands
    /// inside a letter. With ends at 10 and 20, x = 14 gives the first; a tie stays with the
    /// earlier place.
    /// </summary>
    private int NearestCaret(PointerEvent pointer)
    {
        var x = (Label.Object.ToLocal(pointer.Position) - Label.Object.RectMin).X;
        var best = 0;
        var distance = Math.Abs(x);
        for (var at = 0; at < _value.Length;)
        {
            at = LetterAfter(at);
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
        // Restarts the blink, so the caret is visible right after each move or edit.
        _shownSince = Clock.RealNow;
        Placeholder?.SetActive(_value.Length == 0 && !HasKeyboard);
        if (Selection is not null)
        {
            Selection.SetActive(HasSelection);
            var start = Label.WidthOf(_value[..SelectionStart]);
            Selection.AnchoredPosition = Selection.AnchoredPosition with { X = start };
            // The difference of two widths from the line's start puts both edges where the caret
            // would stand.
            Selection.Size = Selection.Size with { X = Label.WidthOf(_value[..SelectionEnd]) - start };
        }

        if (Caret is not null)
        {
            Caret.SetActive(HasKeyboard && !HasSelection);
            Caret.AnchoredPosition = Caret.AnchoredPosition with { X = Label.WidthOf(_value[.._caretAt]) };
        }
    }
}
