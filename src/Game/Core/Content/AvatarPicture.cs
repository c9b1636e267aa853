namespace Velmora.Game;

/// <summary>Shows a player's avatar: a built-in one, named "%faq%" and its number, or a picture from the web.</summary>
public static class AvatarPicture
{
    /// <summary>What players without a picture of their own have.</summary>
    private const string None = "icon";

    /// <summary>Begins with the picture of those who have none, so that a row never shows the player it showed before.</summary>
    public static void ShowAnew(Picture picture, string? icon, ulong dbid)
    {
        picture.Sprite = ImageLoader.Avatar(-1);
        if (icon is not (null or None))
        {
            Show(picture, icon, dbid);
        }
    }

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
