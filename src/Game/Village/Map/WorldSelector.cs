using System.Numerics;

namespace Velmora.Game;

/// <summary>The worlds that may be next, and the player's balloon between them.</summary>
public sealed class WorldSelector : Behaviour
{
    private readonly List<WorldSelectorItem> currentItems = [];

    [FromTemplate] public Template itemTemplate { get; set; } = null!;

    [FromTemplate] public SceneObject root { get; set; } = null!;

    /// <summary>Behind all islands.</summary>
    [FromTemplate] public SceneObject skies { get; set; } = null!;

    [FromTemplate] public PlayerAvatarInMapWindow balloon { get; set; } = null!;

    public void Init(List<Account.TWorld> worlds, MapWindow map)
    {
        foreach (var world in worlds)
        {
            var item = itemTemplate.Instantiate<WorldSelectorItem>(root);
            item.Init(world.id, map, this);
            currentItems.Add(item);
        }

        // Side by side where there is room; else one above the other, so that each can be large.
        var (places, scale, between) = (worlds.Count, WideScenery.IsWide(Stage)) switch
        {
            (1, _) => ([new(0, 0)], 1.15f, new Vector2(390, 330)),
            (2, true) => ([new(-640, 0), new(640, 0)], 1.15f, new(0, 20)),
            (2, false) => ([new(-235, 260), new(235, -220)], 0.95f, new(300, 400)),
            (3, true) => ([new(-1000, 0), new(0, 0), new(1000, 0)], 1f, new(-500, 120)),
            (3, false) => ([new(-250, 360), new(250, 40), new(-250, -280)], 0.72f, new(310, 460)),
            _ => (Array.Empty<Vector2>(), 1f, Vector2.Zero),
        };
        for (var i = 0; i < places.Length; i++)
        {
            currentItems[i].Object.LocalPosition = places[i];
            currentItems[i].Object.LocalScale = new Vector2(scale);
            if (currentItems[i].Air is { } air)
            {
                // What else there is of a world lies on its outer side.
                air.SetParent(skies);
                air.LocalScale *= new Vector2(places[i].X > 0 ? -1 : 1, 1);
            }
        }

        balloon.Object.LocalPosition = root.LocalPosition + between;
        balloon.Show();
    }

    /// <summary>Leaves only the chosen one, and the balloon sets off for it.</summary>
    public void SelectWorldAnimation(WorldSelectorItem chosen)
    {
        foreach (var item in currentItems.Where(item => item != chosen))
        {
            Tween.Scale(item.Object, 0, 0.3f).Ease(Ease.InBack);
        }

        Tween.MoveLocal(chosen.Object, Vector2.Zero, 0.5f).Ease(Ease.InOutSine);
        Tween.Scale(chosen.Object, 1.3f, 0.85f).Ease(Ease.OutBack);
        Tween.MoveLocal(balloon.Object, root.LocalPosition + new Vector2(0, 190), 1.4f).Ease(Ease.InOutSine);
        Tween.Scale(balloon.Object, 0.6f, 1.4f).Ease(Ease.InSine);
    }
}
