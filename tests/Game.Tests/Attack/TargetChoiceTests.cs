/*
 * Checks two choices made on the account's side without playing a game: which friend
 * GetAttackEnemy proposes, and which quest type GetTriggerForAttack gives a strike. Both depend on
 * the friend list and the inbox events, which the tests fill directly through Account and
 * AddEvent.
 */
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>Whom the client proposes for a strike, and how it names the strike.</summary>
public sealed class TargetChoiceTests : AccountTest
{
    /// <summary>More friends than weights: those who are ranked last are never proposed, and sometimes nobody is.</summary>
    [Fact]
    public void Friends_with_few_entries_in_the_inbox_are_proposed()
    {
        // Without friends the answer is 0, which stands for nobody.
        Assert.Equal(0ul, Settings.GetAttackEnemy());
        foreach (var friend in new ulong[] { 11, 12, 13 })
        {
            Account.inGameFriends.Add(new Account.TFriend { user_dbID = friend });
        }

        AddEvent(12, EEventType.attack);
        AddEvent(12, EEventType.loot);
        Settings.sm_friend_attack_chance = [new() { friends_count = 1, chance = 0 }, new() { friends_count = 3, chance = 100 }];
        Settings.sm_active_friend_attack_chance = [10, 20];
        // Friend 12 has two entries and ranks last; with two weights for three friends he drops
        // out. The 500 draws make it all but certain that 0, 11 and 13 each turn up.
        Assert.Equal([0ul, 11ul, 13ul], Enumerable.Range(0, 500).Select(_ => Settings.GetAttackEnemy()).Distinct().Order());
    }

    [Theory]
    [InlineData(false, null, QuestType.daily_quest_type_attack)]
    [InlineData(true, null, QuestType.daily_quest_type_friends_attack)]
    [InlineData(false, EEventType.loot, QuestType.daily_quest_type_revenge_attack)]
    [InlineData(false, EEventType.gift, QuestType.daily_quest_type_attack)]
    [InlineData(true, EEventType.attack_failed, QuestType.daily_quest_type_friends_revenge_attack)]
    public void A_strike_counts_as_what_it_is(bool isFriend, EEventType? entry, QuestType trigger)
    {
        if (isFriend)
        {
            Account.inGameFriends.Add(new Account.TFriend { user_dbID = 11 });
        }

        if (entry is { } type)
        {
            AddEvent(11, type);
        }

        // A loot or a failed attack by player 11 makes the strike a revenge, a gift does not;
        // friendship is judged separately, so both can apply.
        Assert.Equal(trigger, Building.GetTriggerForAttack(11));
    }

    private void AddEvent(ulong from, EEventType type) => Account.events.Add(new Account.TEvent { user_dbID = from, event_type = type });
}
