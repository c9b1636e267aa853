namespace Velmora.Game;

/// <summary>Whom the player would rather strike: a friend's id, or 0 to leave it to the server.</summary>
public sealed partial class GameSettings
{
    public ulong GetAttackEnemy()
    {
        var core = Core.Instance;
        return core is { environmentSettings.isProd: false, isAttackToDBID: true, attackToDBID: not 0 }
            ? (ulong)core.attackToDBID
            : ProposeFriend(sm_friend_attack_chance, sm_active_friend_attack_chance);
    }

    public ulong GetTimeLord() => ProposeFriend(sm_friend_raid_chance, sm_active_friend_raid_chance);

    /// <summary>Friends one has had less to do with come first. Those beyond the list of weights only lower the chance.</summary>
    private static ulong ProposeFriend(List<FriendTargetChance> chances, List<int> weights)
    {
        if (GameManager.account is not { inGameFriends: { Count: > 0 } friends } account || chances.Count == 0 || weights.Count == 0)
        {
            return 0;
        }

        var row = chances.Find(known => known.friends_count == friends.Count) ?? chances[^1];
        if (Random.Shared.Next(101) > row.chance)
        {
            return 0;
        }

        var ranking = Ranking(account);
        var draw = Random.Shared.Next(ranking.Select((_, i) => weights[Math.Min(i, weights.Count - 1)]).Sum() + 1);
        var sum = 0;
        foreach (var (friend, weight) in ranking.Zip(weights))
        {
            sum += weight;
            if (sum >= draw)
            {
                return friend;
            }
        }

        return 0;
    }

    /// <summary>Friends by their entries in the inbox, the fewest first. A friend without any counts as one with one.</summary>
    private static List<ulong> Ranking(Account account)
    {
        var friends = account.inGameFriends.Select(friend => friend.user_dbID).ToHashSet();
        var counts = new OrderedDictionary<ulong, int>();
        foreach (var entry in account.events.Where(entry => friends.Contains(entry.user_dbID)))
        {
            counts[entry.user_dbID] = counts.GetValueOrDefault(entry.user_dbID) + 1;
        }

        foreach (var friend in account.inGameFriends)
        {
            counts.TryAdd(friend.user_dbID, 1);
        }

        return [.. counts.OrderBy(count => count.Value).Select(count => count.Key)];
    }
}
