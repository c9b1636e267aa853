using System.Numerics;

namespace Velmora.Game;

/// <summary>The worlds that may be next.</summary>
public sealed class WorldSelector : Behaviour
{
    private readonly List<WorldSelectorItem> currentItems = [];

    [FromTemplate] public Template itemTemplate { get; set; } = null!;

    [FromTemplate] public SceneObject root { get; set; } = null!;

    public int WorldsCount => currentItems.Count;

    public void Init(List<Account.TWorld> worlds, MapWindow map)
    {
        foreach (var world in worlds)
        {
            var item = itemTemplate.Instantiate<WorldSelectorItem>(root);
            item.Init(world.id, map, this);
            currentItems.Add(item);
        }

        Vector2[] places = worlds.Count switch
        {
            1 => [new(0, -385)],
            2 => [new(-310, -385), new(310, -385)],
            3 => [new(0, -630), new(-310, -140), new(310, -140)],
            _ => [],
        };
        for (var i = 0; i < places.Length; i++)
        {
            currentItems[i].Object.LocalPosition = places[i];
        }
    }

    /// <summary>Leaves only the chosen one.</summary>
    public void SelectWorldAnimation(WorldSelectorItem chosen)
    {
        foreach (var item in currentItems.Where(item => item != chosen))
        {
            Tween.Scale(item.Object, 0, 0.3f).Ease(Ease.InBack);
        }
    }
}
