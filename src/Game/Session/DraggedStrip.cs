namespace Velmora.Game;

/// <summary>Takes the drags that no list below wants, so that a swipe which began on a button does not press it.</summary>
public sealed class DraggedStrip : Behaviour, IDragged
{
    public void OnDragStarted(PointerEvent pointer)
    {
    }

    public void OnDragged(PointerEvent pointer)
    {
    }

    public void OnDragEnded(PointerEvent pointer)
    {
    }
}
