using System.Globalization;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>
/// Finds the avatars of players: kept pictures first, then files of this device, then the web. An icon text names a
/// web address or, as "%faq%3", a built-in avatar.
/// </summary>
public sealed class ImageLoader : IOwner
{
    internal const string BuiltIn = "%faq%";
    private const int MostBytes = 4 << 20;

    private readonly Dictionary<ulong, Sprite> _allSprites = [];
    private Sprite? _av;
    private string _myIcon = "";

    public ImageLoader() => Net.Event.registerOut(Events.SERVER_ACCOUNT_ICON, this, SetData);

    public Lifetime Lifetime { get; } = new();

    /// <summary>The player's own avatar; null while there is none.</summary>
    public Sprite? MyAvatar
    {
        get
        {
            if (_av is null && GameManager.account is { } account)
            {
                _av = FromFile(account.dbid);
            }

            return _av;
        }

        set => _av = value;
    }

    /// <summary>The server has sent the player's icon.</summary>
    public void SetData(string icon, ulong dbid)
    {
        _myIcon = icon;
        if (icon.Contains("https://", StringComparison.Ordinal))
        {
            _av = null;
            GetImage(null, icon, dbid, isNewAvatar: true);
        }
        else if (!icon.Contains(BuiltIn, StringComparison.Ordinal))
        {
            GetImage(null, icon, dbid, isNewAvatar: false);
        }
        else if (!TryNumber(icon, out var number))
        {
            _av = Avatar(-1);
        }
        else if (number >= 0)
        {
            _av = Avatar(number);
        }
    }

    /// <summary>Shows a player's avatar in a picture; without a picture it becomes the player's own.</summary>
    public void GetImage(Picture? image, string? icon, ulong dbid, bool isNewAvatar)
    {
        if (string.IsNullOrEmpty(icon))
        {
            return;
        }

        if (icon.Contains(BuiltIn, StringComparison.Ordinal))
        {
            Use(Avatar(TryNumber(icon, out var number) ? number : -1), image);
            return;
        }

        if (!isNewAvatar && (_allSprites.GetValueOrDefault(dbid) ?? FromFile(dbid)) is { } known)
        {
            Use(known, image);
            return;
        }

        downloadImage(image, icon, FileOf(dbid), dbid);
    }

    /// <summary>Takes a picture that the player has just chosen.</summary>
    public void saveMyImage(Sprite sprite, byte[] imageBytes)
    {
        if (GameManager.account is { } account && TryWrite(FileOf(account.dbid), imageBytes))
        {
            _allSprites[account.dbid] = sprite;
            _av = sprite;
        }
    }

    /// <summary>The bytes of an avatar's file; null when it cannot be read.</summary>
    public static byte[]? loadImage(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Failed To Load Data from: {path.Replace('/', '\\')}");
            Log.Warning($"Error: {error.Message}");
            return null;
        }
    }

    /// <summary>Keeps the bytes of a picture and gives it back; null, and nothing kept, when they are none.</summary>
    public Sprite? saveImage(string path, byte[] imageBytes, ulong dbid) =>
        Decode(imageBytes, NameOf(dbid)) is { } sprite && TryWrite(path, imageBytes) ? sprite : null;

    private static string FileOf(ulong dbid) =>
        Path.Combine(LocalFiles.Root, "Icons", NameOf(dbid) + ".png");

    private static string NameOf(ulong dbid) => dbid.ToString(CultureInfo.InvariantCulture);

    internal static Sprite? Avatar(int number) => Core.Instance.resourceManager.GraphicData?.AvatarsData?.GetAvatar(number);

    internal static bool TryNumber(string icon, out int number) =>
        int.TryParse(icon.Replace(BuiltIn, "", StringComparison.Ordinal), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    private static bool TryWrite(string path, byte[] bytes)
    {
        try
        {
            AtomicFile.Write(path, bytes);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Failed To Save Data to: {path.Replace('/', '\\')}");
            Log.Warning($"Error: {error.Message}");
            return false;
        }
    }

    /// <summary>A picture from the bytes of its file; null when they are none.</summary>
    internal static Sprite? Decode(byte[] bytes, string name)
    {
        using var encoded = SKImage.FromEncodedData(bytes);
        return encoded?.ToRasterImage(true) is { } picture
            ? new Sprite(
                name,
                new AtlasPage(picture),
                SKRect.Create(picture.Width, picture.Height),
                default,
                new(picture.Width, picture.Height),
                1f,
                null)
            : null;
    }

    private void downloadImage(Picture? image, string url, string path, ulong dbid)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            Log.Warning($"The avatar of player {dbid} has no web address; the picture stays as it is.");
            return;
        }

        Core.Instance.StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            var request = Core.Instance.Stage.Web.Get(url);
            while (!request.IsDone)
            {
                if (request.BytesReceived > MostBytes)
                {
                    request.Abort();
                }

                yield return Wait.NextFrame;
            }

            if (!request.Succeeded)
            {
                Log.Warning($"Error: {request.Error} URL: {url}");
            }
            else if (saveImage(path, request.Bytes, dbid) is { } sprite)
            {
                Log.Info("Success");
                _allSprites[dbid] = sprite;
                if (image is null && url == _myIcon)
                {
                    // The old picture may have been read from its file while the new one was on its way.
                    _av = null;
                }

                Use(sprite, image);
            }
            else
            {
                Log.Warning($"Error: no picture lies at URL: {url}");
            }
        }
    }

    private Sprite? FromFile(ulong dbid)
    {
        if (loadImage(FileOf(dbid)) is not { } bytes)
        {
            return null;
        }

        if (Decode(bytes, NameOf(dbid)) is not { } sprite)
        {
            Log.Warning($"The kept avatar of player {dbid} is no picture and is fetched again.");
            LocalFiles.Delete(FileOf(dbid));
            return null;
        }

        _allSprites[dbid] = sprite;
        return sprite;
    }

    private void Use(Sprite? sprite, Picture? image)
    {
        if (image is not null)
        {
            image.Sprite = sprite;
        }
        else
        {
            _av ??= sprite;
        }
    }
}
