/*
 * Fills what news about another player has in common: the name, where the template has a text for
 * it, and the avatar.
 */
namespace Velmora.Game;

/// <summary>News about another player.</summary>
public abstract class PlayerNotificationBody : NotificationBody
{
    public Text? playerName { get; set; }

    public void SetData(Account.TUserInfo user)
    {
        if (playerName is not null)
        {
            playerName.Value = Stage.Texts.Player(user.name);
        }

        AvatarPicture.Show(Icon, user.icon, user.dbid);
    }
}
