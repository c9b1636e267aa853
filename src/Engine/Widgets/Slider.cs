using System.Numerics;

namespace Velmora.Engine;

/// <summary>A value from 0 to 1, set by dragging a knob along the object's width.</summary>
public sealed class Slider : Widget, IPointerDown, IDragged
{
    private float _value;

    public event Action<float>? Changed;

    /// <summary>Moved along the width; may be missing.</summary>
    public SceneObject? Knob { get; set; }

    /// <summary>Stretched from the left edge to the value; may be missing.</summary>
    public SceneObject? Fill { get; set; }

    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_value != value)
            {
                _value = value;
                ShowValue();
                Changed?.Invoke(value);
            }
        }
    }

    public void OnPointerDown(PointerEvent pointer) => Follow(pointer);

    public void OnDragStarted(PointerEvent pointer) => Follow(pointer);

    public void OnDragged(PointerEvent pointer) => Follow(pointer);

    public void OnDragEnded(PointerEvent pointer) => Follow(pointer);

    protected override void OnCreated() => ShowValue();

    private void Follow(PointerEvent pointer)
    {
        if (CanAnswer && Object.Size.X > 0)
        {
            Value = (Object.ToLocal(pointer.Position) - Object.RectMin).X / Object.Size.X;
        }
    }

    private void ShowValue()
    {
        if (Knob is not null)
        {
            Knob.AnchorMin = Knob.AnchorMax = new Vector2(_value, 0.5f);
        }

        if (Fill is not null)
        {
            Fill.AnchorMax = new Vector2(_value, Fill.AnchorMax.Y);
        }
    }
}
