using System.Numerics;

namespace Velmora.Engine;

/// <summary>A moment of the pointer, as the objects it meets see it. One instance serves all: read it, do not keep it.</summary>
public sealed class PointerEvent
{
    /// <summary>On the screen, from the upper left.</summary>
    public Vector2 Pixel { get; internal set; }

    /// <summary>In the space of the object that is told: its canvas, or the world.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Movement since the last event in that space.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>The object being dragged, while one is.</summary>
    public SceneObject? Dragged { get; internal set; }
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}

public interface IPointerUp
{
    /// <summary>The press that this object received has ended, wherever the pointer is.</summary>
    void OnPointerUp(PointerEvent pointer);
}

public interface IPointerClick
{
    /// <summary>Pressed and released on this object.</summary>
    void OnPointerClick(PointerEvent pointer);
}

/// <summary>Takes clicks without being a widget, and the keyboard can come to it.</summary>
public interface IChoice : IPointerClick
{
    /// <summary>The player may take it now.</summary>
    bool IsOffered { get; }

    /// <summary>What the player sees of it: the keyboard's mark lies around this.</summary>
    SceneObject Area { get; }
}

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent pointer);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent pointer);
}

public interface IDragged
{
    void OnDragStarted(PointerEvent pointer);

    void OnDragged(PointerEvent pointer);

    void OnDragEnded(PointerEvent pointer);
}

public interface IDropTarget
{
    /// <summary><see cref="PointerEvent.Dragged"/> was let go over this object.</summary>
    void OnDropped(PointerEvent pointer);
}

public interface IScrolled
{
    /// <summary>The wheel turned over this object; positive is up and right.</summary>
    void OnScrolled(PointerEvent pointer, Vector2 notches);
}

public interface ITyped
{
    void OnTyped(string text);

    /// <param name="selecting">Shift is held: the caret takes a selection along.</param>
    void OnKey(Key key, bool selecting);

    /// <summary>False: something else was touched, typing goes elsewhere.</summary>
    void OnTypingFocus(bool focused);
}

/// <summary>Keys that mean more than their letter.</summary>
public enum Key
{
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Backspace,
    Delete,
    Enter,
    SelectAll,
    Copy,
    Cut,
    Paste,
}
