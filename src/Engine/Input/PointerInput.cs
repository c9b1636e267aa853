using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// Mouse or finger as one pointer, and typing. The window (or a test) reports what happens;
/// the objects under the pointer are told in the next step.
/// </summary>
public sealed partial class PointerInput(Stage stage)
{
    /// <summary>Part of the screen's height that a press may wander before it is a drag.</summary>
    private const float DragThreshold = 0.008f;

    /// <summary>Steps without anything from the player.</summary>
    private const int QuietAfter = 480;

    private readonly Queue<Happening> _happenings = new();
    private int _quiet;
    private readonly PointerEvent _event = new();
    private SceneObject? _pressed;
    private SceneObject? _hovered;
    private SceneObject? _dragged;
    private Vector2 _pressPixel;
    private bool _mayClick;
    private bool _mayDrag;
    private ITyped? _typing;

    private enum Kind
    {
        Move,
        Press,
        Release,
        Wheel,
        Type,
        Key,
        Next,
        ShortcutDown,
        ShortcutUp,
        Leave,
    }

    /// <summary>On the screen, from the upper left, in pixels.</summary>
    public Vector2 Pixel { get; private set; }

    public bool IsDown { get; private set; }

    /// <summary>Nobody has touched anything for a while.</summary>
    internal bool IsQuiet => _quiet >= QuietAfter;

    /// <summary>What the pointer went down on.</summary>
    public SceneObject? Pressed => IsDown && IsThere(_pressed) ? _pressed : null;

    /// <summary>Went down in this step.</summary>
    public bool WentDown { get; private set; }

    /// <summary>Came up in this step.</summary>
    public bool WentUp { get; private set; }

    /// <summary>The pointer or the main key went down in this step, on whatever there is.</summary>
    public bool WasPressed { get; private set; }

    /// <summary>While false, objects are told nothing; position and buttons still follow.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>While set, this object and all below it are told of the pointer, even when disabled, and nothing else is.</summary>
    internal SceneObject? Modal { get; set; }

    /// <summary>
    /// The text field that typing goes to; the window shows the system's input method while there is one.
    /// What is asked above it has the keyboard until it is answered.
    /// </summary>
    public ITyped? Typing
    {
        get => Modal is null || IsWithin((_typing as Behaviour)?.Object, Modal) ? _typing : null;
        set
        {
            if (_typing != value)
            {
                var old = _typing;
                _typing = value;
                old?.OnTypingFocus(false);
                value?.OnTypingFocus(true);
            }
        }
    }

    private bool Tells => Enabled || Modal is not null;

    public void Move(Vector2 pixel) => _happenings.Enqueue(new Happening(Kind.Move, pixel));

    public void Press() => _happenings.Enqueue(new Happening(Kind.Press));

    public void Release() => _happenings.Enqueue(new Happening(Kind.Release));

    public void Wheel(Vector2 notches) => _happenings.Enqueue(new Happening(Kind.Wheel, notches));

    public void Type(string text) => _happenings.Enqueue(new Happening(Kind.Type, Text: text));

    public void Press(Key key, bool withShift = false) => _happenings.Enqueue(new Happening(Kind.Key, Key: key, WithShift: withShift));

    internal void Update()
    {
        WentDown = WentUp = WasPressed = false;
        _quiet = _happenings.Count == 0 ? _quiet + 1 : 0;
        if (_typing is Behaviour { IsLive: false })
        {
            Typing = null;
        }

        ForgetClosedChoice();
        while (_happenings.TryPeek(out var next))
        {
            // A tap shorter than a frame stays visible to those who look at the state once a frame.
            if (next.Kind is Kind.Press or Kind.Release && (WentDown || WentUp))
            {
                break;
            }

            _happenings.Dequeue();
            switch (next.Kind)
            {
                case Kind.Move:
                    DoMove(next.Vector);
                    break;
                case Kind.Press:
                    DoPress();
                    break;
                case Kind.Release:
                    DoRelease();
                    break;
                case Kind.Wheel when Tells:
                    DoScroll(next.Vector);
                    break;
                case Kind.Type:
                    Typing?.OnTyped(next.Text!);
                    break;
                case Kind.Key when Tells && (_typing is null || next.Key is Key.Up or Key.Down):
                    ChooseBeside(next.Key);
                    break;
                case Kind.Key:
                    Typing?.OnKey(next.Key, next.WithShift);
                    break;
                case Kind.Next when Tells:
                    ChooseNext(next.WithShift);
                    break;
                case Kind.ShortcutDown:
                    DoPress(next.Shortcut);
                    break;
                case Kind.ShortcutUp:
                    DoReleaseKey();
                    break;
                case Kind.Leave when !IsDown:
                    Hover(null, Pixel);
                    break;
            }
        }

        if (IsOverButton)
        {
            // It may have gone, or been covered.
            Light(Tells ? Hit() : null);
        }
    }

    private static SceneObject? Handler<T>(SceneObject? from)
        where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
        {
            if (at.Get<T>() is Behaviour { IsLive: true })
            {
                return at;
            }
        }

        return null;
    }

    private static bool IsThere(SceneObject? target) => target is { IsDestroyed: false, IsActive: true };

    private SceneObject? Hit() => Hit(Pixel);

    private SceneObject? Hit(Vector2 pixel)
    {
        var hit = stage.Renderer.HitTest(pixel)?.Object;
        return Modal is null || IsWithin(hit, Modal) ? hit : null;
    }

    private static bool IsWithin(SceneObject? at, SceneObject whole)
    {
        while (at is not null && at != whole)
        {
            at = at.Parent;
        }

        return at is not null;
    }

    private PointerEvent At(SceneObject target, Vector2 before)
    {
        _event.Pixel = Pixel;
        _event.Position = stage.Renderer.ToWorld(Pixel, target);
        _event.Delta = _event.Position - stage.Renderer.ToWorld(before, target);
        _event.Dragged = _dragged;
        return _event;
    }

    private void DoMove(Vector2 pixel)
    {
        var before = Pixel;
        Pixel = pixel;
        if (!Tells)
        {
            return;
        }

        Hover(Hit(), before);
        if (!IsDown)
        {
            return;
        }

        if (_mayDrag && Vector2.Distance(pixel, _pressPixel) > DragThreshold * stage.ScreenSize.Y)
        {
            _mayDrag = false;
            _dragged = Handler<IDragged>(IsThere(_pressed) ? _pressed : Hit());
            if (_dragged is not null)
            {
                // A drag that something above the pressed object takes is no click on that object.
                if (_dragged != _pressed)
                {
                    _mayClick = false;
                    TellUp();
                }

                var event_ = At(_dragged, _pressPixel);
                _dragged.TellAll<IDragged>(h => h.OnDragStarted(event_));
                return;
            }
        }

        if (IsThere(_dragged))
        {
            var event_ = At(_dragged!, before);
            _dragged!.TellAll<IDragged>(h => h.OnDragged(event_));
        }
    }

    private void Hover(SceneObject? hit, Vector2 before)
    {
        Light(hit);
        var over = Handler<IPointerEnter>(hit) ?? Handler<IPointerExit>(hit);
        if (over == _hovered)
        {
            return;
        }

        if (IsThere(_hovered))
        {
            var event_ = At(_hovered!, before);
            _hovered!.TellAll<IPointerExit>(h => h.OnPointerExit(event_));
        }

        _hovered = over;
        if (over is not null)
        {
            var event_ = At(over, before);
            over.TellAll<IPointerEnter>(h => h.OnPointerEnter(event_));
        }
    }

    private void DoScroll(Vector2 notches)
    {
        if (Handler<IScrolled>(Hit()) is { } target)
        {
            var event_ = At(target, Pixel);
            target.TellAll<IScrolled>(h => h.OnScrolled(event_, notches));
        }
    }

    private void DoPress()
    {
        Choose(null);
        IsDown = WentDown = WasPressed = true;
        _pressPixel = Pixel;
        _dragged = null;
        _pressed = null;
        if (!Tells)
        {
            return;
        }

        var hit = Hit();
        Hover(hit, Pixel);

        // A field below a question has the keyboard again after it.
        if (Typing is not null && Handler<ITyped>(hit) is null)
        {
            Typing = null;
        }

        _pressed = Pressable(hit);
        _mayClick = _mayDrag = true;
        if (_pressed is not null)
        {
            var event_ = At(_pressed, Pixel);
            _pressed.TellAll<IPointerDown>(h => h.OnPointerDown(event_));
        }
        else
        {
            _pressed = hit;
            _mayClick = false;
        }
    }

    private void DoRelease()
    {
        IsDown = false;
        WentUp = true;
        _mayDrag = false;
        var (pressed, dragged) = (_pressed, _dragged);
        if (pressed is not null)
        {
            var over = Tells ? Hit() : null;
            TellUp();
            if (_mayClick && Tells && IsThere(pressed) && Pressable(over) == pressed)
            {
                var event_ = At(pressed, Pixel);
                pressed.TellAll<IPointerClick>(h => h.OnPointerClick(event_));
            }
        }

        if (dragged is not null)
        {
            if (Tells && Handler<IDropTarget>(Hit()) is { } target && target != dragged)
            {
                var event_ = At(target, Pixel);
                target.TellAll<IDropTarget>(h => h.OnDropped(event_));
            }

            if (IsThere(dragged))
            {
                var event_ = At(dragged, Pixel);
                dragged.TellAll<IDragged>(h => h.OnDragEnded(event_));
            }
        }

        _pressed = _dragged = null;
    }

    private void TellUp()
    {
        if (IsThere(_pressed))
        {
            var event_ = At(_pressed!, Pixel);
            _pressed!.TellAll<IPointerUp>(h => h.OnPointerUp(event_));
        }
    }

    private static SceneObject? Pressable(SceneObject? from)
    {
        for (var at = from; at is not null; at = at.Parent)
        {
            if (at.Get<IPointerDown>() is not null || at.Get<IPointerClick>() is not null)
            {
                return at;
            }
        }

        return null;
    }

    private readonly record struct Happening(Kind Kind, Vector2 Vector = default, string? Text = null, Key Key = default, bool WithShift = false, ShortcutKey Shortcut = default);
}
