using System.Numerics;

namespace Velmora.Game;

/// <summary>A building of the player's own village.</summary>
public sealed partial class MyBuilding : BuildingBase
{
    /// <summary>It carries the location's extra upgrade.</summary>
    public bool isExtra { get; set; }

    /// <summary>The extra upgrade is done: the location's puzzle piece is the player's.</summary>
    public bool isExtraDone { get; set; }

    /// <summary>False while a tap is handled or an upgrade is under way.</summary>
    public bool isCanUpgrade { get; set; } = true;

    /// <summary>A step was asked for, and is neither refused nor shown to its end. Meanwhile it holds the pages, but no other building.</summary>
    public bool IsRising => gameManager.turns.IsHeld(Act.Move, building);

    private static Account Account => GameManager.account!;

    private MyLocation? Location => windowsManager.villageView?.Location;

    public override void Init(Building place, GameManager gm, WindowsManager wm)
    {
        base.Init(place, gm, wm);
        Update(place);
    }

    public override void Update(Building place)
    {
        if (IsUnderWorks)
        {
            return;
        }

        base.Update(place);
        SetMarks();
        if (buildingLevel > 0)
        {
            building.holder.LocalScale = Vector2.One;
            isCanUpgrade = true;
        }

        UpdateExtraBuilding();
    }

    public void HoldPages() => gameManager.turns.Set(Act.Move, isHeld: true, building);

    /// <summary>From the shop, which covers the HUD, the player comes back to one that is dead while the building rises.</summary>
    public void HoldHud() => gameManager.turns.Set(Act.Press, IsRising, building);

    /// <summary>It may be tapped again, and holds nothing.</summary>
    public void AllowUpgrade()
    {
        isCanUpgrade = true;
        gameManager.turns.Set(Act.Move | Act.Press, isHeld: false, building);
    }

    /// <summary>Shows the look of the level, or the one after the extra upgrade; a ruin has lost its gold.</summary>
    public void UpdateExtraBuilding()
    {
        var isWonder = isExtra && isExtraDone;
        if (isWonder && !isBroken)
        {
            building.Show(building.extraBuilding, isBroken: false);
        }
        else
        {
            building.Show(buildingLevel, isBroken);
        }

        if (isWonder)
        {
            RemovePuzzleFromBuilding();
        }
    }
}
