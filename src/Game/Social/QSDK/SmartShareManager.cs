using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Velmora.Game.QSDK;

/// <summary>Short links: makes and reads them, and reads the link by which the game was started.</summary>
public sealed class SmartShareManager(CoreServer coreServer)
{
    /// <summary>Signs long links, which name their maker themselves.</summary>
    private const string SMART_SHARE_SIGNATURE_KEY = "8MHpoKEzViXZya8cdFOcVwWBhqG5KSFdPE0SPgjtHfb1F6w70WAKadYEjW1W5bSapfQ7Dh3yEg42ipqnX1fkkjbd93oQGXy9";

    /// <summary>An offer to other programs is open.</summary>
    private bool _isProcessing;

    private static Device Device => Stage.Current.Device;

    public void CheckSmartShare(Action<ServerResponse<string[]>> callback) =>
        coreServer.RequestWithLoginRequired(new { os = "android", os_version = Device.Facts.System }, "smart-share.check", callback);

    /// <summary>The link, or null when there is none to be had.</summary>
    public void GetShortLink(string title, string imageUrl, string description, Action<string?> callback) =>
        coreServer.RequestWithLoginRequired<string>(new { i = imageUrl, t = title, d = description, f = "" }, "smart-share.generateShortLink", response =>
            callback(response.IsStatusOK ? $"{Core.Instance.gs.CurrentEnvironmentType.qsdkURL}smart-share?shl={response.data}" : null));

    public void GetShortLinkData(string link, Action<ServerResponse<ShortLinkData>> callback) =>
        coreServer.RequestWithLoginRequired(new { shl = link }, "smart-share.getShortLinkData", callback);

    /// <summary>Offers a text with a new link to other programs.</summary>
    /// <param name="callback">Hears whether there was a link. It hears nothing when the web service was never asked for.</param>
    public void ShareShortLink(string body, string imageUrl, string title, string description, Action<bool>? callback)
    {
        if (coreServer.IsNotInited())
        {
            return;
        }

        // Making the link may take a moment.
        Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ConnectPopup, new ConnectPopupData { isNeedCheckTime = false });
        GetShortLink(title, imageUrl, description, link =>
        {
            Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
            if (string.IsNullOrEmpty(link))
            {
                callback?.Invoke(false);
            }
            else
            {
                Share(title, $"{body} {link}", () => callback?.Invoke(true));
            }
        });
    }

    /// <param name="callback">Called when the player is back, at once when something else is being shared.</param>
    public void Share(string title, string body, Action? callback = null)
    {
        if (_isProcessing)
        {
            callback?.Invoke();
            return;
        }

        _isProcessing = true;
        Device.Share(title, body, _ =>
        {
            _isProcessing = false;
            callback?.Invoke();
        });
    }

    /// <summary>A parameter of the link that has started the game; null when it is missing, or its signature is wrong.</summary>
    public static string? GetParamFromLink(string paramName, bool checkSignature)
    {
        var parameters = UrlUtils.GetParamsFromURI(Device.LaunchLink);
        if (!parameters.TryGetValue(paramName, out var value) || !checkSignature)
        {
            return value;
        }

        if (!parameters.TryGetValue("s", out var signature) || !parameters.TryGetValue("f", out var maker))
        {
            return null;
        }

        if (GetSign(maker).Equals(signature, StringComparison.OrdinalIgnoreCase))
        {
            return value;
        }

        Log.Warning("Invalide signature");
        return null;
    }

    public static string GetSign(string strToEncrypt) => Md5Sum(strToEncrypt + SMART_SHARE_SIGNATURE_KEY);

    public static string Md5Sum(string strToEncrypt) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(strToEncrypt)));
}

/// <summary>What a short link says.</summary>
/// <param name="i">Address of a picture.</param>
/// <param name="t">Title.</param>
/// <param name="d">Description.</param>
/// <param name="f">Who made it.</param>
public sealed record ShortLinkData(string i, string t, string d, string f);
