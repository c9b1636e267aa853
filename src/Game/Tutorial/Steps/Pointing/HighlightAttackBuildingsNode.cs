using System.Numerics;

namespace Velmora.Game;

/// <summary>Darkens the village under attack around its buildings and points at one of them, or lights it again.</summary>
public sealed class HighlightAttackBuildingsNode : ActionNode
{
    public bool needHighlight { get; set; }

    protected override void Start()
    {
        if (Windows.attakView?.Location is { } village)
        {
            village.SetBuildingsAhead(needHighlight);
            if (needHighlight && village.GetLowestTarget() is { } target)
            {
                Elements.Point(target.touch, Vector2.Zero, PointerPositions.Right);
            }
        }

        Finish();
    }
}
