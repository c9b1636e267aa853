/*
 * Base of the cards that tell of another player's act. Init registers for news of that player and
 * fills in the ids and the age; name and avatar follow when UpdateUserInfoEvent runs, so the popup
 * requests the user only after Init.
 */
namespace Velmora.Game;

/// <summary>What another player did. The card fills in when the server has told about him.</summary>
public abstract class InboxEventElement : InboxElementBase
{
    [FromTemplate] private Picture avatar = null!;
    [FromTemplate] private Text playerName = null!;

    /// <summary>How long ago it was.</summary>
    [FromTemplate] private Text timer = null!;

    public virtual void Init(Account.TEvent eventItem)
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_USERINFO(eventItem.user_dbID), this, UpdateUserInfoEvent);
        (eventId, bdId) = (eventItem.event_id, eventItem.user_dbID);
        timer.Value = Convert_Seconds_To_HoursMinutesSeconds((int)((long)GameManager.account!.getServerTime() - (long)eventItem.server_time));
    }

    /// <summary>59m, or 30h.</summary>
    public string Convert_Seconds_To_HoursMinutesSeconds(int seconds)
    {
        var age = TimeSpan.FromSeconds(Math.Max(0, seconds));
        // TotalHours counts whole days as hours: 108000 seconds give 30 hours, 3599 give 59
        // minutes, and less than a minute gives 0.
        var (key, count) = age.TotalHours >= 1 ? ("Hours", (int)age.TotalHours) : ("Minutes", age.Minutes);
        return Stage.Texts.Format(key, "Inbox", count);
    }

    private void UpdateUserInfoEvent(Account.TUserInfo user)
    {
        playerName.Value = Stage.Texts.Player(user.name);
        AvatarPicture.Show(avatar, user.icon, user.dbid);
    }
}
