/*
 * Has WaitIn seek the element in the collections window, by the FUETag that subclasses set in
 * their constructors. Show adds light and pointer before the base's own work, and Release takes
 * both away.
 */
namespace Velmora.Game;

/// <summary>Points at something in the collections until the player taps it.</summary>
public abstract class CollectionItemNode : WaitClickNode
{
    protected override void Start() => WaitIn(Windows.collectionsWindow!.Object);

    protected override void Show(TutorialElement element)
    {
        Elements.Light(element.Object);
        Elements.Point(element.Object, element.PositionForPointer, PointerPositions.Horizontal);
        base.Show(element);
    }

    protected override void Release()
    {
        Elements.HidePointer();
        Elements.HideSpotlight();
        base.Release();
    }
}
