/*
 * Checks the marks and price tags that hang over the buildings of a village. The test goes through
 * the worlds and locations of the game settings, gives the village one set of building levels
 * after another from Villages, and lets Faults look at the result on the live stage. Faults yields
 * one sentence for each price that is covered, out of place or answers for another building. They
 * are gathered in one list and asserted at the end, so a single run names all the bad places.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class MarkTests
{
    /// <summary>What stands in front, and the mark over it, must not hide what a plot behind it costs, nor another building's price.</summary>
    [Fact]
    public void Every_price_in_every_village_can_be_read_and_tapped()
    {
        using var player = new VillagePlayer();
        var (account, village) = (player.Account, player.Session.windowsManager!.villageView!);
        var faults = new List<string>();
        foreach (var (world, location) in GameManager.gameSettings!.worlds.SelectMany((world, w) => world.location.Select((_, l) => (w, l))))
        {
            // The ids are boxed as short, and both must be set before ShowView, which loads the
            // location they name.
            Set("current_world_id", (short)world, account.set_current_world_id);
            Set("current_location_id", (short)location, account.set_current_location_id);
            village.ShowView();
            player.Game.WaitUntil(() => village.locationController is { } shown && (shown.worldID, shown.locID) == (world, location), $"w{world}l{location}");
            // With a top of 5, an even level of 2 is paired with odd levels 2 and 4, while 3 is
            // paired only with itself, as 5 + 1 - 3 is 3 again.
            foreach (var levels in Villages(player.Top))
            {
                // Broken, a finished building has a mark as well.
                Set("buildings", levels.Index().Aggregate(0u, (word, next) => BuildingsWord.With(word, next.Index, next.Item, isBroken: next.Item == player.Top)), account.set_buildings);
                player.Location.UpdateState();
                // Faults is lazy, but AddRange runs it to the end here, before the next round
                // changes the levels it looks at.
                faults.AddRange(Faults(village.locationController!).Select(fault => $"w{world}l{location} at {string.Join(' ', levels)}: {fault}"));
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Set(string property, object value, Action<object?> take)
        {
            account.setDefinedProperty(property, value);
            take(null);
        }
    }

    /// <summary>Each plot empty in turn, the others high, low and mixed.</summary>
    private static IEnumerable<int[]> Villages(int top) =>
        from empty in Enumerable.Range(0, BuildingsWord.Count)
        from even in Enumerable.Range(1, top)
        from odd in new[] { even, top + 1 - even }.Distinct()
        select Enumerable.Range(0, BuildingsWord.Count).Select(id => id == empty ? 0 : id % 2 == 0 ? even : odd).ToArray();

    private static IEnumerable<string> Faults(LocationController location)
    {
        // Marks and prices keep the order of BuildingsArray, so one index serves all three lists.
        var marks = location.BuildingsArray.ConvertAll(building => ((MyBuilding)building.buildingBase!).Mark!);
        foreach (var mark in marks)
        {
            // As it hangs once it has popped in.
            Tween.Complete(mark);
            mark.Find("Body")!.LocalScale = Vector2.One;
        }

        var renderer = location.Stage.Renderer;
        var prices = marks.ConvertAll(mark => mark.GetInChildren<PriceTag>()!.Object);
        for (var id = 0; id < marks.Count; id++)
        {
            var (building, price) = (location.BuildingsArray[id], prices[id]);
            // The var pattern matches null too: a tap that meets nothing gives a null parent,
            // which differs from the building and is reported.
            if (renderer.HitTest(renderer.ToPixel(price.WorldPosition, price))?.Object is var hit && hit?.GetInParents<Building>() != building)
            {
                yield return $"a tap on the price of {id} meets {hit}";
            }

            if (IsOverBuilding(id) && price.WorldPosition.Y < building.touch.WorldPosition.Y)
            {
                yield return $"the price of {id} hangs below its building";
            }

            for (var other = 0; other < marks.Count; other++)
            {
                // Prices may not overlap each other at all. The rest of another mark counts only
                // if it hangs over a building.
                if (other != id && (Area(price).IntersectsWith(Area(prices[other])) || (IsOverBuilding(other) && Area(price).IntersectsWith(Area(marks[other])))))
                {
                    yield return $"the mark of {other} covers the price of {id}";
                }
            }
        }

        bool IsOverBuilding(int id) => marks[id].Get<UpgradeFixButton>() is not null;
    }

    /// <summary>
    /// World Y grows upwards, so Top receives the lower edge. That keeps Top below Bottom in value,
    /// which IntersectsWith needs. Rectangles that only share an edge do not intersect.
    /// </summary>
    private static SKRect Area(SceneObject shown)
    {
        var (min, max) = (shown.ToWorld(shown.RectMin), shown.ToWorld(shown.RectMin + shown.Size));
        return new SKRect(min.X, min.Y, max.X, max.Y);
    }
}
