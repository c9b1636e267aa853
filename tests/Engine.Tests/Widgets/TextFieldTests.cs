/*
 * Checks a text field through the stage's input, as a player would use it: touch, typing, editing
 * keys, selection, clipboard and limits. The constructor makes the field from its template, puts
 * the pointer on it and taps, so each test begins with the keyboard already there. Type and Press
 * queue input and then step the stage, which is when the field takes it.
 */
using System.Numerics;

namespace Velmora.Engine.Tests;

public sealed class TextFieldTests : IDisposable
{
    private readonly DrawingFixture _drawing = new();
    private readonly TextField _field;

    public TextFieldTests()
    {
        var made = _drawing.Stage.Assets.Template("widgets/TextField")!.Instantiate(_drawing.Root);
        _field = made.Get<TextField>()!;
        // A step before the first tap, so that the new field is in place when it is touched.
        _drawing.Stage.Step();
        _drawing.Stage.Input.Move(new Vector2(50));
        Tap();
    }

    [Fact]
    public void Typing_goes_to_the_touched_field_until_something_else_is_touched()
    {
        Type("héllo");
        Assert.Equal("héllo", _field.Value);
        Assert.Equal("héllo", _field.Label.Value);

        // A question above it has the keyboard until it is answered.
        _drawing.Stage.Input.Modal = new SceneObject(_drawing.Stage, "Question");
        Type("lost");
        Tap();
        Assert.Null(_drawing.Stage.Input.Typing);
        _drawing.Stage.Input.Modal = null;
        Assert.Same(_field, _drawing.Stage.Input.Typing);

        // A field that is switched off gives up the keyboard for good but keeps its value.
        _field.Object.SetActive(false);
        Type("lost");
        Assert.Equal("héllo", _field.Value);
        Assert.Null(_drawing.Stage.Input.Typing);
    }

    [Fact]
    public void Keys_move_and_delete_whole_letters()
    {
        Type("a👍🏽b");
        // The thumb with its skin tone is two code points and four chars, yet one letter to the
        // reader. Left passes b, and a single Backspace must remove the whole of it.
        Press(Key.Left, Key.Backspace);
        Assert.Equal("ab", _field.Value);
        Type("x");
        // From axb, Delete takes the a; Left and Backspace then stand at the start and do nothing.
        Press(Key.Home, Key.Delete, Key.Left, Key.Backspace);
        Assert.Equal("xb", _field.Value);
        Press(Key.SelectAll, Key.Copy);
        // Typing replaces the selection, so the copied xb comes back only with the paste.
        Type("new");
        Assert.Equal("new", _field.Value);
        Press(Key.Paste);
        Assert.Equal("newxb", _field.Value);
    }

    [Fact]
    public void Shift_and_a_held_mouse_select()
    {
        Type("one two");
        _drawing.Stage.Input.Press(Key.Left, withShift: true);
        _drawing.Stage.Input.Press(Key.Left, withShift: true);
        Press(Key.Cut);
        Assert.Equal(("one t", "wo"), (_field.Value, _drawing.Stage.Device.Clipboard.Text));
        Press(Key.Home);
        _drawing.Stage.Input.Press(Key.End, withShift: true);
        // Without shift, Left drops the selection and goes to its start, so the n lands before the
        // o.
        Press(Key.Left);
        Type("n");
        Assert.Equal("none t", _field.Value);

        _field.Object.AnchoredPosition = new Vector2(269, 0);
        _drawing.Stage.Input.Move(new Vector2(70, 50));
        _drawing.Stage.Input.Press();
        _drawing.Stage.Step();
        // Dragging left with the button held selects from the pressed letter back to the
        // beginning, and the dash replaces that part. How many letters remain depends on their
        // widths, so the check allows a range.
        _drawing.Stage.Input.Move(new Vector2(0, 50));
        _drawing.Stage.Step();
        _drawing.Stage.Input.Release();
        _drawing.Stage.Step();
        Type("-");
        Assert.Matches("^-.{2,5}$", _field.Value);
    }

    [Fact]
    public void A_code_is_replaced_by_the_next_one()
    {
        (_field.WritesAtEnd, _field.MaxLength, _field.Allowed) = (true, 3, "0123456789");
        Type("12");
        _drawing.Stage.Device.Clipboard.Text = "Code: 4 5 6";
        // Only 4, 5 and 6 pass the filter, and they replace the 12 rather than join it.
        Press(Key.Home, Key.Paste);
        Assert.Equal("456", _field.Value);
        // The field is full with three digits, so the next one starts a new code instead of being
        // refused.
        Type("7");
        Assert.Equal("7", _field.Value);
    }

    [Fact]
    public void Only_allowed_letters_up_to_the_length_are_taken()
    {
        _field.Allowed = "0123456789";
        _field.MaxLength = 4;
        var submitted = "";
        _field.Submitted += value => submitted = value;
        // The a, the line break and the space are dropped, and of the digits only the first four
        // fit.
        Type("12a\n34 56");
        Press(Key.Enter);
        Assert.Equal("1234", submitted);
        Assert.False(_field.HasKeyboard);
    }

    public void Dispose() => _drawing.Dispose();

    private void Tap()
    {
        _drawing.Stage.Input.Press();
        _drawing.Stage.Input.Release();
        _drawing.Stage.Step();
        _drawing.Stage.Step();
    }

    private void Type(string text)
    {
        _drawing.Stage.Input.Type(text);
        _drawing.Stage.Step();
    }

    /// <summary>
    /// The keys are queued together and handled in their order within one step.
    /// </summary>
    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            _drawing.Stage.Input.Press(key);
        }

        _drawing.Stage.Step();
    }
}
