namespace Velmora.Game;

/// <summary>Puts the pointer on an element of a screen.</summary>
public abstract class AddPointerNode : ActionNode
{
    public string FUETag { get; set; } = "";

    public PointerPositions PointerPosition { get; set; }

    protected void PointIn(SceneObject? screen)
    {
        if (TutorialElement.FindAll(screen, FUETag) is [var element, ..])
        {
            Elements.Point(element.Object, element.PositionForPointer, PointerPosition);
            Finish();
        }
        else
        {
            GiveUp($"nothing bears the tag \"{FUETag}\"");
        }
    }
}
