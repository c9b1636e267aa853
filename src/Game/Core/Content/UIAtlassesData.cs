namespace Velmora.Game;

/// <summary>Groups of pictures that belong together.</summary>
public sealed class UIAtlassesData
{
    public List<SpriteAtlas?> atlasses { get; set; } = [];

    public SpriteAtlas? GetAtlass(string name) => atlasses.Find(atlas => atlas?.name.Contains(name, StringComparison.Ordinal) == true);

    public void RemoveNullElements() => atlasses.RemoveAll(atlas => atlas is null);
}

/// <summary>All pictures of one folder.</summary>
public sealed record SpriteAtlas(string name)
{
    public Sprite? GetSprite(string picture) => Stage.Current.Assets.FindSprite($"{name}/{picture}");
}
