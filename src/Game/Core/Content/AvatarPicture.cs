namespace Velmora.Game;

/// <summary>Shows a player's avatar: a built-in one, named "%faq%" and its number, or a picture from the web.</summary>
public static class AvatarPicture
{
    /// <summary>Without an icon text, or with a negative number, the picture stays as it is.</summary>
    public static void Show(Picture? picture, string icon, ulong dbid)
    {
        if (picture is null || icon.Length == 0)
        {
            return;
        }

        if (!icon.Contains(ImageLoader.BuiltIn, StringComparison.Ordinal))
        {
            Core.Instance.resourceManager.ImageLoader?.GetImage(picture, icon, dbid, isNewAvatar: false);
            return;
        }

        var isNumber = ImageLoader.TryNumber(icon, out var number);
        if (!isNumber || number >= 0)
        {
            picture.Sprite = ImageLoader.Avatar(isNumber ? number : -1) ?? picture.Sprite;
        }
    }
}
