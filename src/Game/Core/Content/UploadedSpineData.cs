namespace Velmora.Game;

/// <summary>Jointed characters whose pictures are loaded before the game opens.</summary>
public sealed class UploadedSpineData
{
    public List<string> skeletonDataAssetsList { get; set; } = [];

    public void LoadSpineData()
    {
        var assets = Stage.Current.Assets;
        foreach (var character in skeletonDataAssetsList)
        {
            foreach (var pack in assets.Packs)
            {
                foreach (var part in pack.SpriteNames.Where(name => name.StartsWith($"puppets/{character}/", StringComparison.Ordinal)).ToList())
                {
                    _ = pack.Sprite(part);
                }
            }
        }
    }
}
