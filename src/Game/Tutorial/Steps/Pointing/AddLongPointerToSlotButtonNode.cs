using System.Numerics;

namespace Velmora.Game;

/// <summary>Shows how the big button is held.</summary>
public sealed class AddLongPointerToSlotButtonNode : ActionNode
{
    /// <summary>From the button's middle.</summary>
    public Vector2 PositionForPointer { get; set; }

    protected override void Start()
    {
        if (Windows.slotsWindow?.spinButton is { } button)
        {
            Elements.Hold(button.Object, PositionForPointer);
        }

        Finish();
    }
}
