namespace Velmora.Game;

/// <summary>Tells of somebody who is after the player's village, and can be visited first.</summary>
[Unread("userID")]
public sealed class AttackNotificationNode : ActionNode
{
    private const ulong Attacker = 9;

    protected override void Start()
    {
        Account.TUserInfo? attacker = null;
        Net.Event.registerOut(Events.SERVER_ACCOUNT_USERINFO(Attacker), Run, info => attacker = info);
        Ask();
        Await(
            () => attacker is not null,
            () =>
            {
                Settings.revengeFUEUserInfo = attacker;
                Windows.AttackTransition?.SendPetAway();
                Tutorial.gm.SpawnFUEAttackNotification(attacker!);
                Finish();
            },
            "the attacker's name");

        // A line that breaks swallows question and answer.
        void Ask()
        {
            if (attacker is null)
            {
                Account.GetUserInfo([Attacker]);
                After(4, Ask);
            }
        }
    }
}
