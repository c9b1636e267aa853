using System.Globalization;

namespace Velmora.Game;

/// <summary>The player has come by a friend's link: here is the friend.</summary>
public sealed class RefferalInviteAcceptedPopup : Popup
{
    [FromTemplate] private PlayerCard _friend = null!;

    public override void Open()
    {
        if (!ulong.TryParse(Core.Instance.referrerId, NumberStyles.None, CultureInfo.InvariantCulture, out var user_dbID))
        {
            // He was told already, or the friend has no room.
            DestroyPopup();
            return;
        }

        _friend.Show(user_dbID);
        PlayerCard.Ask([user_dbID]);
        base.Open();
    }

    public override void Close()
    {
        Core.Instance.referrerId = "";
        base.Close();
    }
}
