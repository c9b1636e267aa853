namespace Velmora.Game;

/// <summary>Puts the pointer on an element of a screen.</summary>
public abstract class AddPointerNode : ActionNode
{
    /// <summary>Seconds for which its screen may still be on its way.</summary>
    private const double LongestAbsence = 5;

    public string FUETag { get; set; } = "";

    public PointerPositions PointerPosition { get; set; }

    protected void PointIn(SceneObject? screen)
    {
        TutorialElement? element = null;
        Await(
            () => (element = TutorialElement.FindAll(screen, FUETag).Find(one => one.IsSeen)) is not null,
            () =>
            {
                Elements.Point(element!.Object, element.PositionForPointer, PointerPosition);
                Finish();
            },
            $"\"{FUETag}\"",
            LongestAbsence);
    }
}
