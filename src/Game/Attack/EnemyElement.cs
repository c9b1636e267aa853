/*
 * Ties one row of the target popup to a player's id. Init only listens and asks for nothing, so
 * the row keeps its template look until that account's event fires and UpdateUserInfo fills it. A
 * tap hands the stored id back to the popup.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>A player whom the attack may be turned on. The row fills in when the server has told about him.</summary>
public sealed class EnemyElement : Behaviour
{
    private ChangeTargetPopup _popup = null!;

    [FromTemplate] public Picture avatar { get; set; } = null!;

    [FromTemplate] public Text playerName { get; set; } = null!;

    [FromTemplate] public Text currentCoins { get; set; } = null!;

    [FromTemplate] private TutorialInteractingElement _tutorialElement = null!;

    public ulong bdID { get; private set; }

    public void Init(ulong dbid, ChangeTargetPopup popup)
    {
        (bdID, _popup) = (dbid, popup);
        // The event is keyed by the id, so each row hears of its own player.
        Net.Event.registerOut(Events.SERVER_ACCOUNT_USERINFO(dbid), this, UpdateUserInfo);
    }

    /// <summary>The row's button.</summary>
    public void OnChange()
    {
        if (TutorialInteractingElement.Lets(_tutorialElement))
        {
            _popup.Choose(bdID);
        }
    }

    private void UpdateUserInfo(Account.TUserInfo info)
    {
        playerName.Value = Stage.Texts.Player(info.name);
        currentCoins.Value = info.coins.ToString("n0", CultureInfo.CurrentCulture);
        // Picture -1 goes in first, before the account's own icon is asked for.
        avatar.Sprite = ImageLoader.Avatar(-1);
        AvatarPicture.Show(avatar, info.icon, info.dbid);
    }
}
