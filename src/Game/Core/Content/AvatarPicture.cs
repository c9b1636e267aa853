using System.Globalization;

namespace Velmora.Game;

/// <summary>Shows a player's avatar: a built-in one, named "%faq%" and its number, or a picture from the web.</summary>
public static class AvatarPicture
{
    private const string BuiltIn = "%faq%";

    /// <summary>Without an icon text, or with a negative number, the picture stays as it is.</summary>
    public static void Show(Picture? picture, string icon, ulong dbid)
    {
        var resources = Core.Instance.resourceManager;
        if (picture is null || icon.Length == 0)
        {
            return;
        }

        if (!icon.Contains(BuiltIn, StringComparison.Ordinal))
        {
            resources.ImageLoader?.GetImage(picture, icon, dbid, isNewAvatar: false);
            return;
        }

        var text = icon.Replace(BuiltIn, "", StringComparison.Ordinal);
        var isNumber = int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number);
        if (!isNumber || number >= 0)
        {
            picture.Sprite = resources.GraphicData?.AvatarsData?.GetAvatar(isNumber ? number : -1) ?? picture.Sprite;
        }
    }
}
