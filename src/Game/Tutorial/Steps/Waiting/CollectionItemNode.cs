namespace Velmora.Game;

/// <summary>Points at something in the collections until the player taps it.</summary>
public abstract class CollectionItemNode : WaitClickNode
{
    protected override void Start()
    {
        var page = Windows.collectionsWindow!.Object;
        Await(() => TutorialElement.FindAll(page, FUETag) is [{ Object.IsActive: true }, ..], Show, $"\"{FUETag}\"");

        void Show()
        {
            var element = TutorialElement.FindAll(page, FUETag)[0];
            Elements.Point(element.Object, element.PositionForPointer, PointerPositions.Right);
            WaitIn(page);
        }
    }

    protected override void Release()
    {
        Elements.HidePointer();
        base.Release();
    }
}
