using System.Numerics;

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

    public int ID { get; private set; }

    public void Init(int world, MapWindow mapWindow, WorldSelector? selector)
    {
        (ID, _mapWindow, _worldSelector) = (world, mapWindow, selector);
        icon.Sprite = MapPictures.World(world);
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
        _mapWindow.ActivateInputBlocker(true);
        StartRoutine(Choose());
    }

    private IEnumerator<Wait> Choose()
    {
        if (_worldSelector is { WorldsCount: > 1 } selector)
        {
            selector.SelectWorldAnimation(this);
            yield return Wait.Seconds(0.25);
            Tween.MoveLocal(Object, new Vector2(0, -385), 0.35f);
            yield return Wait.Seconds(0.25);
        }

        Tween.Scale(Object, 1.1f, 0.35f).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.35);
        _mapWindow.SelectWorld(ID);
    }
}
