using System.Numerics;

namespace Velmora.Game;

/// <summary>What lies behind the islands follows them: the first world's sky until it ends, the other worlds' own, the clouds a little slower and for ever.</summary>
public sealed class MapBackground : Behaviour
{
    /// <summary>One tile of clouds; two of them take turns.</summary>
    private const float TileHeight = 4450;

    private const float CloudsShare = 0.75f;

    [FromTemplate] public ScrollView _scrollRect { get; set; } = null!;

    [FromTemplate] public SceneObject _background { get; set; } = null!;

    /// <summary>Of the second world and those after it; the first has the background.</summary>
    public List<Template> skies { get; set; } = [];

    [FromTemplate] public SceneObject skiesRoot { get; set; } = null!;

    [FromTemplate] public SceneObject _clouds { get; set; } = null!;

    [FromTemplate] public SceneObject _firstCloudsGroup { get; set; } = null!;

    [FromTemplate] public SceneObject _secondCloudsGroup { get; set; } = null!;

    /// <summary>Of the visible part.</summary>
    public float Height => _scrollRect.Object.Size.Y;

    /// <summary>The player may move the map; else something else does.</summary>
    public bool IsScrolling { set => _scrollRect.Enabled = value; }

    private float Farthest => MathF.Max(0, _scrollRect.Content.Size.Y - Height);

    /// <summary>The nearest place for the content, by its distance from the top, at which nothing lies beyond its ends.</summary>
    public float Inside(float fromTop) => Math.Clamp(fromTop, 0, Farthest);

    /// <param name="height">Of the world's foot above that of the map.</param>
    public void AddSky(int world, float height)
    {
        if (skies.ElementAtOrDefault(world - 1) is { } sky)
        {
            sky.Instantiate(skiesRoot).AnchoredPosition = new Vector2(0, height);
        }
    }

    protected override void OnLateUpdate() => SetBackgroundPosition();

    private void SetBackgroundPosition()
    {
        var climbed = Farthest - _scrollRect.Content.AnchoredPosition.Y;
        var followed = MathF.Min(climbed, MathF.Max(0, _background.Size.Y - Height));
        _background.AnchoredPosition = _background.AnchoredPosition with { Y = -followed };
        skiesRoot.AnchoredPosition = skiesRoot.AnchoredPosition with { Y = -climbed };
        _clouds.AnchoredPosition = _clouds.AnchoredPosition with { Y = -climbed * CloudsShare };
        var tile = MathF.Floor(MathF.Max(0, climbed * CloudsShare) / TileHeight);
        _firstCloudsGroup.AnchoredPosition = _firstCloudsGroup.AnchoredPosition with { Y = tile * TileHeight };
        _secondCloudsGroup.AnchoredPosition = _secondCloudsGroup.AnchoredPosition with { Y = (tile + 1) * TileHeight };
    }
}
