/*
 * Checks that the actions of one player reach the window of another. The first player is the full
 * game under GameDriver; the second is a bare PlayerClient that sends requests by name to the same
 * services. Meanwhile runs the client's requests alongside the game, and WaitUntil then gives the
 * news a second to show. Both sides must accept the friendship before either test goes on to its
 * real subject.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Two players of one set of services: what one does shows in the other's window.</summary>
public sealed class TwoPlayersTests
{
    [Fact]
    public void A_strike_shows_in_the_victims_window_within_a_second()
    {
        using var game = GameSessionTests.Open();
        var session = GameSessionTests.Session(game);
        var account = GameManager.account!;
        account.cheatsSetCoins(10_000_000);
        game.Step();
        // The victim needs something to lose, so building 0 is raised to level 1 first.
        account.reqBuildingUp(0);
        game.Step();
        Assert.Equal(1u, account.buildings[0].level);
        var me = account.dbid;
        // Declared after the game, the client is disposed of before it, while the game that holds
        // the services still exists.
        using var other = game.Meanwhile(() => PlayerClient.Login(game.Services!.Addresses, PlayerClient.Device("other")));
        var him = (ulong)other.Properties["dbid"];
        game.Meanwhile(() => other.Ask("friendInviteAccept", me));
        account.friendInviteAccept(him);
        game.WaitUntil(() => account.inGameFriends.Exists(friend => friend.user_dbID == him), "friends", 1);

        var isHit = game.Meanwhile(async () =>
        {
            await other.Ask("cheatsSetSpins", 1000);
            // Which spin brings an attack is left to chance, so the client tries up to 500 times;
            // without one the result is false and the test fails.
            for (var spin = 0; spin < 500; spin++)
            {
                // A spin that names no enemy has no setAttackEnemy among its calls; enemy is then
                // null and the loop goes on.
                var enemy = (await other.Ask("reqSpinButton", 1, me, 0UL, 0UL, -1, 0)).Find(call => call.Name == "setAttackEnemy").Arguments?[0] as Dictionary<string, object>;
                if (enemy is not null && (ESlot)Convert.ToInt32(enemy["reward_type"]) == ESlot.attack)
                {
                    // The enemy that the spin found may be anybody, so the target is changed to
                    // this player before the strike.
                    await other.Ask("reqChangeAttackEnemyFromDBID", me);
                    return (await other.Ask("reqAttackEnemyFromDBID", me, 0, (byte)29)).Exists(call => call.Name == "onReqAttackEnemyFromDBID");
                }
            }

            return false;
        });
        Assert.True(isHit);
        game.WaitUntil(() => account.events.Exists(entry => entry.event_type == EEventType.attack && entry.user_dbID == him), "news of it", 1);
        // A strike may break the building or take its one level, from 1 to 0; both count as a hit.
        Assert.True(account.buildings[0].broken_flag || account.buildings[0].level == 0);
        game.WaitUntil(() => session.notificationElements.Count > 0, "a toast", 1);
    }

    [Fact]
    public void A_friend_who_takes_another_name_has_it_in_the_others_list_at_once()
    {
        using var game = GameSessionTests.Open();
        var session = GameSessionTests.Session(game);
        var account = GameManager.account!;
        using var other = game.Meanwhile(() => PlayerClient.Login(game.Services!.Addresses, PlayerClient.Device("other")));
        account.friendInviteAccept((ulong)other.Properties["dbid"]);
        game.Step().Meanwhile(() => other.Ask("friendInviteAccept", account.dbid));
        session.windowsManager!.OpenTabByType(WindowsManager.States.Friends, ignorePopupOpened: true);
        game.WaitUntil(() => Names().Contains((string)other.Properties["name"]), "the friend", 5);
        game.Meanwhile(() => other.Ask("reqChangeName", "Vera"u8.ToArray()));
        game.WaitUntil(() => Names().Contains("Vera"), "the new name", 1);

        // Reads the rows afresh at each check, so a row that is rebuilt with the new name is found
        // too.
        IEnumerable<string> Names() => game.Find("Rows")!.GetAllInChildren<Text>().Select(text => text.Value);
    }
}
