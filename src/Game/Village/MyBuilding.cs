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
