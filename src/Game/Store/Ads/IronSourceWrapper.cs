/*
 * Adapts the device's IronSource videos to IAdsSource. Init subscribes to APP_OPEN, names the
 * player and starts the network; each APP_OPEN then names the player again from the current
 * account.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The IronSource network.</summary>
public sealed class IronSourceWrapper : IAdsSource
{
    public const string NetworkName = "IronSource";

    private readonly Lifetime _lifetime = new();

    private static RewardedVideos Network => Core.Instance.Stage.Device.Videos(NetworkName);

    /// <summary>The network first knows the player by the lower half of the identity account's id.</summary>
    public void Init()
    {
        Messages.Subscribe(MsgName.APP_OPEN, _lifetime, APPOpen);
        // Keeps the low 32 bits as a signed number: an id of 4294967301 is sent as "5", and
        // 2147483648 as "-2147483648". APPOpen sends the id whole.
        Network.UserId = unchecked((int)(TembricId.CurrentAccount?.Id ?? 0)).ToString(CultureInfo.InvariantCulture);
        Network.Initialize(Core.Instance.gs.ironSourceAppKey);
    }

    public void APPOpen(string gameUserID, string prevToken, bool upgradeUser)
    {
        if (TembricId.CurrentAccount is { } account)
        {
            Network.UserId = account.Id.ToString(CultureInfo.InvariantCulture);
        }
        else
        {
            Log.Error("IronSourceWrapper.APPOpen: TembricId.CurrentAccount == null");
        }
    }

    public bool IsReadyVideo(string placementId) => Network.IsReady;

    public void ShowVideo(ClickSender clickSender, string placementId) => Network.Show(placementId);

    /// <summary>
    /// Ends the lifetime that the APP_OPEN subscription was made with.
    /// </summary>
    public void Close() => _lifetime.Dispose();
}
