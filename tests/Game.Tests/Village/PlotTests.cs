/*
 * Measures, without running a game, how much of each empty plot stays free to tap when the other
 * buildings are finished. The test opens the "hd" bundles on a bare stage, instantiates their
 * templates one by one and passes those with a LocationController to Free. Plots below LeastFree
 * are listed by template and id.
 */
using System.Numerics;
using Velmora.Engine;

namespace Velmora.Game.Tests;

public sealed class PlotTests
{
    /// <summary>Part of a plot that no finished building in front may cover; less would be hard to hit, and to see.</summary>
    private const float LeastFree = 0.55f;

    /// <summary>What is built first must not hide the places that are still empty.</summary>
    [Fact]
    public void Every_plot_can_be_tapped_when_all_others_are_built()
    {
        BehaviourTypes.AddFrom(typeof(Core).Assembly);
        using var stage = new Stage { ScreenSize = new Vector2(1080, 1920) };
        stage.Assets.Add(PackedContent.OpenBuiltin());
        var hidden = new List<string>();
        foreach (var bundle in PackedContent.OpenBundles("hd"))
        {
            stage.Assets.Add(bundle);
            foreach (var name in bundle.TemplateNames.ToArray())
            {
                var place = bundle.Template(name)!.Instantiate(stage.Root);
                if (place.Get<LocationController>() is { } location)
                {
                    // Free has to run while the place still exists; AddRange sees to that before
                    // Destroy.
                    hidden.AddRange(location.BuildingsArray.Select((building, id) => (Id: id, Free: Free(location, building)))
                        .Where(plot => plot.Free < LeastFree).Select(plot => $"{name}: only {plot.Free:p0} of plot {plot.Id}"));
                }

                place.Destroy();
            }
        }

        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    /// <summary>
    /// Returns a share from 0 to 1 of 144 sample points. With LeastFree at 0.55, 80 free points
    /// pass (0.556) and 79 fail (0.549).
    /// </summary>
    private static float Free(LocationController location, Building empty)
    {
        const int Points = 12;
        location.ShowFinished(empty.buildingStates.Count - 1);
        // Must follow ShowFinished, which would otherwise build over this plot too.
        empty.Show(0, isBroken: false);
        var touch = empty.touch;
        // A higher sibling index is drawn later and so lies in front.
        var nearer = location.BuildingsArray.FindAll(building => building.Object.SiblingIndex > empty.Object.SiblingIndex);
        var points = from x in Enumerable.Range(0, Points)
                     from y in Enumerable.Range(0, Points)
                     select touch.ToWorld(touch.RectMin + touch.Size * new Vector2(x + 0.5f, y + 0.5f) / Points);
        return points.Count(point => !nearer.Exists(building => building.touch.Contains(point))) / (float)(Points * Points);
    }
}
