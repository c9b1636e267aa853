using System.Numerics;

namespace Velmora.Game;

/// <summary>A building of the village. Its picture tells its level, and whether somebody has broken it.</summary>
public sealed class MyBuilding : Behaviour
{
    private uint? _level;

    public int id { get; set; }

    /// <summary>Stands on the plot until the first level is built.</summary>
    public SceneObject? site { get; set; }

    [FromTemplate] public Picture picture { get; set; } = null!;

    public bool isCanUpgrade { get; set; } = true;

    public void Show(int world, int location, Account.TBuilding building)
    {
        var grown = _level is { } before && building.level > before;
        _level = building.level;
        picture.Sprite = building.level == 0
            ? null
            : Stage.Assets.Sprite($"w{world}l{location}/building_{id}_{building.level}{(building.broken_flag ? "_crash" : "")}");
        site?.SetActive(building.level == 0);
        if (grown)
        {
            Tween.Complete(picture.Object);
            Tween.PunchScale(picture.Object, new Vector2(0.18f, 0.25f), 0.5f, vibrato: 8, elasticity: 0.6f);
        }
    }
}
