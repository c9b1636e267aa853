/*
 * Hangs an arrow on the raid's bags and points at one, then waits for the choice to end. Release
 * takes the pointer and arrows away.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Marks all bags, and points at one of them, until the player has chosen: any will do.</summary>
public sealed class SetRaidBagsNode : ActionNode
{
    private List<SceneObject> _arrows = [];

    public int pointerBagID { get; set; }

    public override bool LeavesFree => true;

    protected override void Start()
    {
        if (Windows.raidView?.Bags is not [_, ..] bags)
        {
            GiveUp("there are no bags");
            return;
        }

        _arrows = [.. bags.Select(bag => Windows.Stage.Assets.Template("tutorial/BagArrow")?.Instantiate(bag.Object)).OfType<SceneObject>()];
        // The clamp keeps the index valid: with four bags, 7 points at index 3 and -1 at 0.
        Elements.Point(bags[Math.Clamp(pointerBagID, 0, bags.Count - 1)].Object, new Vector2(0, 60), PointerPositions.Right);
        // Leaving the raid ends the step as well as choosing does.
        AwaitPlayer(() => Windows is not { currentState: WindowsManager.States.Raid, raidView.IsChoosing: true }, Finish);
    }

    protected override void Release()
    {
        Elements.HidePointer();
        _arrows.ForEach(arrow => arrow.Destroy());
        _arrows.Clear();
    }
}
