/*
 * Starts GuruTraff and sends it the current account's id, or 0 without an account.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Starts the GuruTraff network and tells it who plays.</summary>
public sealed class GuruTraffController
{
    public void Init()
    {
        GuruTraff.Initialize(Core.Instance.gs.CurrentEnvironmentType.guruTraffAppIdAndroid);
        // Must follow Initialize, because the AppUserId setter drops the value while there is no
        // network.
        NamePlayer();
    }

    public void AppOpen(string gameUserID, string prevToken, bool upgradeUser) => NamePlayer();

    private static void NamePlayer() => GuruTraff.AppUserId = (TembricId.CurrentAccount?.Id ?? 0).ToString(CultureInfo.InvariantCulture);
}
