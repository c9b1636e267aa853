namespace Velmora.Game;

/// <summary>A world by picture and name; in the selector it can be chosen.</summary>
public sealed class WorldSelectorItem : Behaviour
{
    private MapWindow _mapWindow = null!;
    private WorldSelector? _worldSelector;

    [FromTemplate] public Picture icon { get; set; } = null!;

    [FromTemplate] public Text worldName { get; set; } = null!;

    [FromTemplate] public Button button { get; set; } = null!;

    [FromTemplate] public SceneObject rays { get; set; } = null!;

    /// <summary>Its first island, where it can be chosen.</summary>
    public Picture? isle { get; set; }

    /// <summary>The light behind the isle, for the second world and those after it.</summary>
    public List<SceneObject> airs { get; set; } = [];

    /// <summary>What drifts before it.</summary>
    public List<SceneObject> drifting { get; set; } = [];

    public int ID { get; private set; }

    public SceneObject? Air => airs.ElementAtOrDefault(ID - 1);

    public void Init(int world, MapWindow mapWindow, WorldSelector? selector)
    {
        (ID, _mapWindow, _worldSelector) = (world, mapWindow, selector);
        icon.Sprite = MapPictures.World(world);
        isle?.Sprite = MapPictures.WorldIsle(world);
        Air?.SetActive(true);
        drifting.ElementAtOrDefault(world - 1)?.SetActive(true);
        UpdateWorldNameText();
        rays.SetActive(selector is not null);
        button.Interactable = selector is not null;
        if (selector is not null)
        {
            button.AddListener(SelectWorld);
        }
    }

    public void UpdateWorldNameText() => worldName.Value = MapPictures.WorldName(ID);

    private void SelectWorld()
    {
        button.Interactable = false;
        _mapWindow.ChooseWorld(ID);
        StartRoutine(Choose());
    }

    private IEnumerator<Wait> Choose()
    {
        _worldSelector?.SelectWorldAnimation(this);
        yield return Wait.Seconds(0.85);
        _mapWindow.SelectWorld(ID);
    }
}
