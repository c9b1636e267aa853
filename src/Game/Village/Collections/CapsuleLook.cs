/*
 * Puts a chest type's sprite and label into the given picture and text, taking the sprite from the
 * packs data first and from the stage's assets when nothing matches there.
 */
namespace Velmora.Game;

/// <summary>Picture and name of a capsule that a collection promises.</summary>
internal static class CapsuleLook
{
    public static void Show(ChestType type, Picture picture, Text name)
    {
        var core = Core.Instance;
        picture.Sprite = core.resourceManager.PacksData?.rewardSprites.Find(sprite => sprite.Name.EndsWith($"{type}chest", StringComparison.Ordinal))
            ?? core.Stage.Assets.FindSprite($"icons/capsule_{(int)type}");
        // A type outside this range leaves the text as it was.
        if (type is >= ChestType.common and <= ChestType.mythic)
        {
            name.SetKey($"UI/StorePackages.{type}chest");
        }
    }
}
