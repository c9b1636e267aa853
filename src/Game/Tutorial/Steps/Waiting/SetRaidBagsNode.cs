using System.Numerics;

namespace Velmora.Game;

/// <summary>Points at a bag until the player has chosen one, any of them.</summary>
public sealed class SetRaidBagsNode : ActionNode
{
    public int pointerBagID { get; set; }

    public override bool LeavesFree => true;

    protected override void Start()
    {
        if (Windows.raidView?.Bags is not [_, ..] bags)
        {
            GiveUp("there are no bags");
            return;
        }

        Elements.Point(bags[Math.Clamp(pointerBagID, 0, bags.Count - 1)].Object, new Vector2(0, 60), PointerPositions.Right);
        AwaitPlayer(() => Windows is not { currentState: WindowsManager.States.Raid, raidView.IsChoosing: true }, Finish);
    }

    protected override void Release() => Elements.HidePointer();
}
