using System.Numerics;

namespace Velmora.Game;

/// <summary>The root of a location's scene. What its buildings do is told by the state bound to it: a village, an attack, a raid.</summary>
public sealed partial class LocationController : Behaviour
{
    /// <summary>Of the island's own size.</summary>
    private float _share = 1;

    private GameManager? _gameManager;
    private WindowsManager? _windowsManager;

    /// <summary>Bound by the first <see cref="Init{T}"/>.</summary>
    public LocationBase? curentState { get; private set; }

    /// <summary>The building whose last upgrade was refused.</summary>
    public int CantUpgradeBuildingID { get; set; } = -1;

    /// <summary>The five buildings; a building's place in the list is its id.</summary>
    [FromTemplate] public List<Building> BuildingsArray { get; set; } = [];

    public int worldID { get; set; }

    public int locID { get; set; }

    /// <summary>Below it are the places where bags fall in a raid.</summary>
    [FromTemplate] public SceneObject bagParent { get; set; } = null!;

    /// <summary>All but the sky.</summary>
    [FromTemplate] public SceneObject island { get; set; } = null!;

    /// <summary>Binds a state to the location; bound already, it takes the account's news.</summary>
    public void Init<T>(GameManager gameManager, WindowsManager windowsManager)
        where T : LocationBase, new()
    {
        (_gameManager, _windowsManager) = (gameManager, windowsManager);
        if (curentState is { } state)
        {
            state.UpdateState();
        }
        else
        {
            Bind<T>();
        }
    }

    /// <summary>The state, when it is of that kind; binds one when there is none.</summary>
    public T? GetCurrentLocationByType<T>()
        where T : LocationBase, new()
    {
        if (curentState is null && _gameManager is not null)
        {
            Bind<T>();
        }

        return curentState as T;
    }

    /// <summary>The logic of the buildings, as far as it is of exactly that kind.</summary>
    public List<T> GetBuildingsByType<T>()
        where T : BuildingBase =>
        [.. BuildingsArray.Select(building => building.buildingBase).Where(building => building?.GetType() == typeof(T)).Cast<T>()];

    /// <summary>The building that carries the location's extra upgrade.</summary>
    public Building? GetExtraBuilding() => BuildingsArray.Find(building => building.buildingBase is MyBuilding { isExtra: true });

    /// <summary>The mark of the puzzle piece that can be won here, while it hangs there.</summary>
    public LocationPuzzleInteract? GetPuzzleInteract() =>
        GetBuildingsByType<MyBuilding>().Select(building => building.Puzzle?.GetInChildren<LocationPuzzleInteract>()).FirstOrDefault(mark => mark is not null);

    /// <summary>Shows all buildings at one level, for pictures of the place.</summary>
    public void ShowFinished(int level) => BuildingsArray.ForEach(building => building.Show(level, isBroken: false));

    /// <summary>Sets the island a little smaller and lower under the same sky, so that a title above hides no roof.</summary>
    public void MakeRoomAbove()
    {
        _share = 0.9f;
        island.LocalPosition -= new Vector2(0, 90);
        Fit();
    }

    /// <summary>A building has sprung up: the island gives way under it, and the others hop.</summary>
    public void Shake(Building source)
    {
        const float WaveSpeed = 1900;
        Tween.Complete(island);
        Tween.PunchPosition(island, new Vector2(0, -26), 0.6f, 3, 0.6f);
        foreach (var building in BuildingsArray.Where(building => building != source))
        {
            building.Hop(Vector2.Distance(building.Object.LocalPosition, source.Object.LocalPosition) / WaveSpeed);
        }
    }

    protected override void OnCreated()
    {
        Stage.ScreenChanged += Fit;
        Fit();
    }

    protected override void OnDestroyed()
    {
        Stage.ScreenChanged -= Fit;
        curentState?.Derigister();
        curentState = null;
    }

    private void Bind<T>()
        where T : LocationBase, new()
    {
        curentState = new T();
        curentState.Init(this, _gameManager!, _windowsManager!);
    }

    /// <summary>On the tallest screens the island shrinks a little rather than lose its shores.</summary>
    private void Fit()
    {
        const float IslandWidth = 11.5f;
        if (Stage.MainCamera is { } camera)
        {
            island.LocalScale = new Vector2(_share * Math.Min(1, 2 * camera.OrthographicSize * Stage.Aspect / IslandWidth));
        }
    }
}
