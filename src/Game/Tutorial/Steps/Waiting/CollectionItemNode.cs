namespace Velmora.Game;

/// <summary>Points at something in the collections until the player taps it.</summary>
public abstract class CollectionItemNode : WaitClickNode
{
    protected override void Start()
    {
        var page = Windows.collectionsWindow!.Object;
        TutorialElement? first = null;
        Await(
            () => (first = TutorialElement.FindAll(page, FUETag).Find(element => element.IsSeen)) is not null,
            () =>
            {
                Elements.Light(first!.Object);
                Elements.Point(first.Object, first.PositionForPointer, PointerPositions.Right);
                WaitIn(page);
            },
            $"\"{FUETag}\"");
    }

    protected override void Release()
    {
        Elements.HidePointer();
        Elements.HideSpotlight();
        base.Release();
    }
}
