/*
 * Shows the stolen coins, grouped by the current culture, after the inherited SetData has filled
 * in the robber's name and avatar.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Somebody has robbed the player.</summary>
public sealed class RaidNotificationBody : PlayerNotificationBody
{
    public Text? stolenCoins { get; set; }

    public void SetData(ulong coins, Account.TUserInfo user)
    {
        SetData(user);
        if (stolenCoins is not null)
        {
            stolenCoins.Value = coins.ToString("n0", CultureInfo.CurrentCulture);
        }
    }
}
