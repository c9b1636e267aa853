using System.Globalization;
using Velmora.Game.QSDK;

namespace Velmora.Game;

/// <summary>
/// Makes the player and whoever has brought him friends, and settles the scores of those whom he has brought. Its steps are told as
/// errors, which reach the servers' log.
/// </summary>
public sealed class RefferalTask : AppTaskBase
{
    /// <summary>What a newcomer earns his referrer.</summary>
    private const int Score = 200;

    private string referrerId = "";
    private ulong _asked;

    private static RefferalsManager Manager => RefferalsManager.GetInstance();

    public override void OnPause(bool paused)
    {
        base.OnPause(paused);
        if (!paused && state == State.inProgress)
        {
            Manager.GetRefferer();
        }
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress && GameManager.account is { } account)
        {
            Net.Event.registerOut(Events.SERVER_ACCOUNT_ACCEPTCODE, this, Welcome);
            Net.Event.registerOut(Events.SERVER_ACCOUNT_NEW_EVENT, this, ShowThanks);
            Manager.Init(account.dbid.ToString(CultureInfo.InvariantCulture), ReferrerReceiver);
            TakeUp(account);
        }
    }

    /// <summary>The game was closed before the two were friends, or before the player has read of it.</summary>
    private void TakeUp(Account account)
    {
        if (!ulong.TryParse(core.referrerId, NumberStyles.None, CultureInfo.InvariantCulture, out var referrer))
        {
            return;
        }

        if (!IsFriend(referrer))
        {
            _asked = referrer;
            account.reqRefferalOwnerRegistration(referrer);
            account.friendInviteAccept(referrer);
        }
        else if (!account.isFueCompleted(Account.GiftOutOfSpins))
        {
            // Still on the first road: the start's popups pass him by, and this one waits for its end.
            Messages.Send(MsgName.SHOW_START_POPUP, PopupType.Refferals);
        }
    }

    private void ReferrerReceiver(string? id)
    {
        if (GameManager.account is not { } account)
        {
            return;
        }

        Log.Error($"ReferrerReceiver: {id}");
        if (!string.IsNullOrEmpty(id))
        {
            referrerId = id;
            Manager.MakeMyselfReferralTo(id);
            Log.Error("POPAL");
            Manager.CoreServer.SaveUser(account.name, account.icon, (int)account.level, unchecked((int)account.coins), callback: UserSaved);
        }

        TakeScores();
    }

    private void UserSaved(QSDK.ServerResponse<string> response)
    {
        Log.Error($"UserSaved: {response.IsStatusOK}");
        if (!response.IsStatusOK || GameManager.account is not { } account)
        {
            return;
        }

        Manager.AddScore(Score);
        if (!ulong.TryParse(referrerId, NumberStyles.None, CultureInfo.InvariantCulture, out var referrer))
        {
            Log.Error($"Some thing went wrong... cant parse id: {referrerId}");
            return;
        }

        // Whoever was refused once need not read it again each time he comes back to the game.
        if (referrer == 0 || referrer == account.dbid || referrer == _asked || IsFriend(referrer))
        {
            return;
        }

        _asked = referrer;
        if (Manager.CoreServer.GetMyUser()!.IsNew)
        {
            Log.Error("SEND!!!!!!!!!!!!!!!");
            account.reqRefferalOwnerRegistration(referrer);
        }

        core.referrerId = referrerId;
        account.friendInviteAccept(referrer);
    }

    private static bool IsFriend(ulong player) => GameManager.account!.inGameFriends.Exists(friend => friend.user_dbID == player);

    private void TakeScores() => Manager.ReferralsServer.GetReferralList(response =>
    {
        foreach (var user in (response.IsStatusOK ? response.data : null) ?? [])
        {
            if (user.ref_score == Score)
            {
                Manager.ReferralsServer.TakeReferral(user.id, Score);
            }
        }
    });

    /// <summary>The two are friends: the start's popups may be over already.</summary>
    private void Welcome(InviteFLAceptCodes status, ulong dbid)
    {
        if (dbid != _asked || status != InviteFLAceptCodes.fl_friend_invite_accepted)
        {
            return;
        }

        if (!IsFriend(dbid))
        {
            // The other one has to agree first.
            core.referrerId = "";
        }
        else
        {
            Messages.Send(MsgName.SHOW_START_POPUP, PopupType.Refferals);
        }
    }

    /// <summary>The thanks for a friend who was brought need not wait for the next start.</summary>
    private void ShowThanks(Account.TEvent entry)
    {
        if (entry.event_type == EEventType.refferal_gift)
        {
            Messages.Send(MsgName.SHOW_START_POPUP, PopupType.RefferalsOwnerReward);
        }
    }
}
