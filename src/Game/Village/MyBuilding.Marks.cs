using System.Numerics;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>What hangs over a building: where to begin, what can be upgraded or repaired, the piece of the world's puzzle.</summary>
public sealed partial class MyBuilding
{
    /// <summary>Its price stays above the roof.</summary>
    private static readonly Vector2 OverRoof = new(0, 34);

    private static readonly Vector2 BesidePuzzle = new(92, 34);

    /// <summary>In the world: higher up, the counters would hide a mark.</summary>
    private const float Highest = 7.5f;

    /// <summary>Half of what a mark takes up with its price, and with room to hop.</summary>
    private static readonly Vector2 HalfMark = new(92, 76);

    /// <summary>How a mark may move from its place over the roof and still be its building's, the least first. Down the walls is better than aside.</summary>
    private static readonly Vector2[] Steps =
        [.. from x in Enumerable.Range(-4, 9) from y in Enumerable.Range(0, 31) let step = new Vector2(15 * x, -10 * y) orderby (step * new Vector2(2, 1)).LengthSquared() select step];

    private SceneObject? firstStateMark;
    private UpgradeFixButton? upgradeFixMark;
    private Vector2 _markPlace;

    /// <summary>The mark of the puzzle piece that the extra upgrade brings.</summary>
    public SceneObject? Puzzle { get; private set; }

    /// <summary>To be tapped for the building's next step.</summary>
    public SceneObject? Mark => firstStateMark ?? upgradeFixMark?.Object;

    /// <summary>What the mark takes up of the island.</summary>
    public SKRect? MarkArea => Mark is { } mark ? Area(mark.LocalPosition) : null;

    private static PrefabsData? Prefabs => Core.Instance.resourceManager.PrefabsData;

    /// <summary>Whether the next step can be paid may have changed.</summary>
    public void CheckCanUpgrade()
    {
        upgradeFixMark?.CheckCanUpgrade(BuildingID);

        // A plot says what was paid for it until the builders have covered it.
        if (firstStateMark is null || isCanUpgrade)
        {
            ShowPrice();
        }
    }

    /// <summary>A mark that covers another moves by as much as it takes. One that covers none stays where it is.</summary>
    public void GiveWay(IReadOnlyCollection<SKRect> others)
    {
        if (upgradeFixMark?.Object is { } mark && !IsFree(mark.LocalPosition))
        {
            var before = mark.LocalPosition;
            Hang(mark, _markPlace);
            mark.LocalPosition += Steps.FirstOrDefault(step => IsFree(mark.LocalPosition + step));
            if (mark.LocalPosition != before)
            {
                PopIn(mark);
            }
        }

        bool IsFree(Vector2 place) => !others.Any(Area(place).IntersectsWith);
    }

    public void AddPuzzleToBuilding()
    {
        if (isExtraDone || Puzzle is not null)
        {
            return;
        }

        Puzzle = Prefabs?.locationPuzzle?.Instantiate(building.Object);
        if (Puzzle is { } piece)
        {
            Hang(piece, building.MarkPos(buildingLevel));
        }

        AddUpgradeMark();
    }

    public void RemovePuzzleFromBuilding()
    {
        Puzzle?.Destroy();
        Puzzle = null;
        SetMarks();
    }

    /// <summary>On whichever mark hangs here.</summary>
    private void ShowPrice() => Mark?.GetInChildren<PriceTag>()?.Show(Location?.NextPrice(BuildingID));

    private void SetMarks()
    {
        if (buildingLevel == 0)
        {
            RemoveUpgradeMark();
            AddFirstStateMark();
            return;
        }

        RemoveFirstStateMark();
        var (world, location) = Account.ShownLocation;
        isExtraDone |= Account.IsPuzzleComplete(world, location);
        var isFinished = buildingLevel >= MyLocation.TopLevel && !isBroken && (!isExtra || isExtraDone || Location?.IsAllBuildingsComplete() != true);
        if (isFinished)
        {
            RemoveUpgradeMark();
        }
        else if (Account.isCurrentLocation())
        {
            AddUpgradeMark();
        }
    }

    private void AddFirstStateMark()
    {
        firstStateMark ??= Prefabs?.firstStateMarkPrefab?.Instantiate(building.Object);
        ShowPrice();
    }

    private void RemoveFirstStateMark()
    {
        if (firstStateMark is not { } mark)
        {
            return;
        }

        firstStateMark = null;

        // The builders cover its price.
        mark.GetInChildren<SortingOrder>()?.Order = 0;
        mark.GetInChildren<Animator>()?.SetTrigger("hide_trigger");
        building.After(1, mark.Destroy);
    }

    private void AddUpgradeMark()
    {
        var isNew = upgradeFixMark is null;
        upgradeFixMark ??= Prefabs?.upgradeButton?.Instantiate<UpgradeFixButton>(building.Object);
        if (upgradeFixMark is not { } mark)
        {
            return;
        }

        mark.Object.SetActive(!IsUnderWorks);
        mark.Object.SetAsLastSibling();
        mark.Init(!isBroken, BuildingID, windowsManager);
        ShowPrice();
        var place = building.MarkPos(buildingLevel) + (Puzzle is null ? OverRoof : BesidePuzzle);
        if (isNew || _markPlace != place)
        {
            _markPlace = place;
            Hang(mark.Object, place);
            PopIn(mark.Object);
        }
    }

    private void ShowMarkAgain()
    {
        if (upgradeFixMark?.Object is { } mark)
        {
            mark.SetActive(true);
            PopIn(mark);
        }
    }

    private SKRect Area(Vector2 place)
    {
        var (plot, scale) = (building.Object.LocalPosition, building.Object.LocalScale);
        var (min, max) = (plot + scale * (place - HalfMark), plot + scale * (place + HalfMark));
        return new SKRect(min.X, min.Y, max.X, max.Y);
    }

    private static void Hang(SceneObject mark, Vector2 place)
    {
        mark.LocalPosition = place;
        mark.WorldPosition = mark.WorldPosition with { Y = Math.Min(mark.WorldPosition.Y, Highest) };
    }

    private static void PopIn(SceneObject mark)
    {
        mark.LocalScale = Vector2.Zero;
        Tween.Scale(mark, 1, 0.3f).Ease(Ease.OutBack);
    }

    private void RemoveUpgradeMark()
    {
        upgradeFixMark?.Object.Destroy();
        upgradeFixMark = null;
    }
}
