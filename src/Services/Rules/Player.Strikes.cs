/*
 * Runs attacks and raids against friends, other players and bots. BeginStrike stores an open
 * strike in _data.Strike with its kind, bet and target; Attack or Raid later uses it up, and
 * SettleStrike pays out one that was left open. Each clears or reduces the strike before paying,
 * so one strike cannot pay twice. Raids draw on _data.Raided, the target already shown, and choose
 * a new one afterwards. Damage to bots is kept in this player's own Hits, while real players are
 * changed through their own Player object.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>Per cent of a raid's full prize in each bag; a location has as many bags.</summary>
    private static readonly int[] Bags = [100, 50, 25, 10, 0];

    /// <summary>
    /// The numbers are sent to the client as the result of an attack, so they must not be
    /// renumbered. Shield also answers an attack that is refused.
    /// </summary>
    private enum StrikeResult
    {
        Shield = 0,
        Dravik = 1,
        Hit = 2,
    }

    /// <summary>
    /// The prize for a bet of 1: a share of the target's coins, capped by the level's max_raid.
    /// Without a target it is 0. Callers multiply by the bet themselves.
    /// </summary>
    private long RaidPrize => Math.Min(
        LevelRow.max_raid,
        (long)(Settings.multiplier_raid * (float)(_data.Raided?.Coins ?? 0)));

    private void BeginStrike(ESlot kind, int bet, ulong proposed)
    {
        Neighbour target;
        if (kind == ESlot.loot)
        {
            // A raid hits the target the client has been shown already; a new one is chosen only
            // if there is none.
            target = _data.Raided ?? ChooseRaidTarget();
        }
        else
        {
            // The proposal counts only if it is a friend who can be found and still has something
            // to strike; otherwise a bot is chosen.
            target = IsFriend(proposed) && Look(proposed) is { } friend && CanBeStruck(friend) ? friend : ChooseAttackTarget();
        }

        var strikes = kind == ESlot.attack && IsHelping(HelperIDs.BELRIC) ? 2 : 1;
        _data.Strike = new PlayerData.OpenStrike(kind, bet, target.DbId, strikes);
        ShowTarget(target, kind);
    }

    /// <summary>Pays for a strike that was left open what an average one brings, so that nothing is lost by a cut connection and nothing won by one.</summary>
    private void SettleStrike()
    {
        if (_data.Strike is not { } strike)
        {
            return;
        }

        _data.Strike = null;
        if (strike.Kind == ESlot.attack)
        {
            // Three hits in four is the rate Strike uses for bots. With 1000 for a hit and 200 for
            // a failure, one strike is worth 3200 / 4 = 800; two left at a bet of 3 pay 4800.
            AddCoins(((LevelRow.attack * 3L) + LevelRow.failed_attack) / 4 * strike.Left * strike.Bet, EFrom.attack);
        }
        else
        {
            // The bags add up to 185 over five, so the average is 37 per cent: a prize of 10000
            // settles at 3700. The player gets this times the bet, the target loses it once.
            var prize = RaidPrize * Bags.Sum() / (100 * Bags.Length);
            AddCoins(prize * strike.Bet, EFrom.we_are_raid);
            Rob(strike.Target, prize);
            _data.IsRaidTargetUsed = true;
        }
    }

    private void ShowTarget(Neighbour target, ESlot kind)
    {
        var record = target.ToEnemy();
        record["reward_type"] = (int)kind;
        Call("setAttackEnemy", record);
    }

    /// <summary>Always answered: the screens wait for the new target under a cover.</summary>
    private void ChangeTarget(ulong wanted)
    {
        // The wish is granted for a friend, the tutorial target or someone for whom HasCome holds,
        // if he can be struck. Zero or the player himself leads to a chosen target.
        var target = wanted != 0 && wanted != DbId && (IsFriend(wanted) || wanted == Bots.TutorialTarget || HasCome(wanted))
            && Look(wanted) is { } chosen && CanBeStruck(chosen) ? chosen : ChooseAttackTarget();
        if (_data.Strike is { Kind: ESlot.attack } strike)
        {
            // Attack refuses any target but the stored one, so the strike must follow the change.
            // Its bet and the strikes left stay as they were.
            _data.Strike = strike with { Target = target.DbId };
        }

        ShowTarget(target, ESlot.attack);
    }

    private void Attack(ulong wanted, int building)
    {
        // A wrong target, a building out of range or no open attack is answered with Shield and 0
        // coins, and an open strike is not used up by it.
        if (_data.Strike is not { Kind: ESlot.attack } strike || strike.Target != wanted || building is < 0 or >= BuildingsWord.Count)
        {
            Call("onReqAttackEnemyFromDBID", AttackRecord(StrikeResult.Shield, 0));
            return;
        }

        // With two strikes the second stays open on the same target; after the last one the strike
        // is cleared.
        _data.Strike = strike.Left > 1 ? strike with { Left = strike.Left - 1 } : null;
        var result = Strike(wanted, building);
        var coins = (result == StrikeResult.Hit ? LevelRow.attack : (long)LevelRow.failed_attack) * strike.Bet;
        AddCoins(coins, EFrom.attack);
        if (TournamentRow is { } tournament)
        {
            AddSymbols(result == StrikeResult.Hit ? tournament.attack_reward_amount : tournament.attack_shield_reward_amount, EFrom.attack);
        }

        Advance(QuestType.daily_quest_type_attack);
        var isRevenge = HasCome(wanted);
        // The general attack quest always moves, and at most one special one with it: friend,
        // friend in revenge, or revenge on a stranger.
        if (IsFriend(wanted))
        {
            Advance(isRevenge ? QuestType.daily_quest_type_friends_revenge_attack : QuestType.daily_quest_type_friends_attack);
        }
        else if (isRevenge)
        {
            Advance(QuestType.daily_quest_type_revenge_attack);
        }

        Call("onReqAttackEnemyFromDBID", AttackRecord(result, coins));
    }

    private static Dictionary<string, object> AttackRecord(StrikeResult result, long coins) =>
        new() { ["success"] = (int)result, ["coins"] = coins };

    private void Raid(int bag)
    {
        // A refusal still sends one value per bag, all 0, so the answer keeps its usual shape.
        if (_data.Strike is not { Kind: ESlot.loot } strike || bag < 0 || bag >= Bags.Length)
        {
            AnswerRaid([.. Bags.Select(_ => 0L)], 0);
            return;
        }

        _data.Strike = null;
        var prize = RaidPrize * strike.Bet;
        // A copy is shuffled, because Bags itself must keep its order: Bags[0] is used as the full
        // prize below.
        var shares = Bags.ToArray();
        // Walks from the end and swaps each place with one at or before it, which makes every
        // order equally likely if Roll is even.
        for (var i = shares.Length - 1; i > 0; i--)
        {
            var other = Roll(i + 1);
            (shares[i], shares[other]) = (shares[other], shares[i]);
        }

        // Quorvin leaves three bags to choose from, and the best is among them.
        var best = Array.IndexOf(shares, Bags[0]);
        // If the full bag lies at index 3 or 4, it changes places with one of the first three.
        if (IsHelping(HelperIDs.QUORVIN) && best > 2)
        {
            var near = Roll(3);
            (shares[near], shares[best]) = (shares[best], shares[near]);
        }

        var values = shares.Select(share => prize * share / 100).ToList();
        AddCoins(values[bag], EFrom.we_are_raid);
        // The target loses the share for a bet of 1. At a bet of 3 and a basic prize of 10000, the
        // half bag pays 15000 and the target loses 5000.
        Rob(strike.Target, values[bag] / strike.Bet);
        var isBig = shares[bag] == Bags[0];
        if (TournamentRow is { } tournament)
        {
            AddSymbols(isBig ? tournament.big_raid_reward_amount : tournament.raid_reward_amount, EFrom.we_are_raid);
        }

        if (isBig)
        {
            Advance(QuestType.daily_quest_type_raid_find_big);
        }

        AnswerRaid(values, values[bag]);
        // Comes after the payment, since RaidPrize is worked out from the old target.
        ChooseRaidTarget();
        PushRaidTarget();
    }

    /// <summary>The tutorial shows a sum of its own and always opens the first bag; all bags hold the same, so every picture is right.</summary>
    private void TutorialRaid(ulong coins)
    {
        // Once the tutorial raid is used or the base tutorial done, this is an ordinary raid on
        // the first bag; without an open raid, Raid refuses it.
        if (IsBaseTutorialDone || _data.HasTutorialRaid || _data.Strike is not { Kind: ESlot.loot })
        {
            Raid(0);
            return;
        }

        _data.Strike = null;
        _data.HasTutorialRaid = true;
        // The client's sum is held between 800000 and 1000000: 0 becomes 800000 and 900000 stays.
        // Min comes before the cast, so a huge ulong cannot turn negative. Nobody is robbed for
        // it.
        var prize = Math.Clamp((long)Math.Min(coins, 1_000_000), 800_000, 1_000_000);
        AddCoins(prize, EFrom.we_are_raid);
        AnswerRaid([.. Bags.Select(_ => prize)], prize);
        ChooseRaidTarget();
        PushRaidTarget();
    }

    private void AnswerRaid(List<long> values, long coins) =>
        Call("onReqRaidTimeLordFromDBID", new Dictionary<string, object> { ["tryes"] = values }, coins);

    private void PushRaidTarget() => Call("setTimeLord", (_data.Raided ?? ChooseRaidTarget()).ToEnemy());

    /// <summary>Whom the client proposes, unless there is nothing to take from him.</summary>
    private Neighbour ChooseRaidTarget()
    {
        _data.IsRaidTargetUsed = false;
        // A proposal is read once and cleared, whether it is followed or not.
        var proposed = _data.NextRaidTarget;
        _data.NextRaidTarget = 0;
        // A friend must own at least coins_big; failing that, the richest of three random bots is
        // taken.
        var target = IsFriend(proposed) && Look(proposed) is { } friend && (long)friend.Coins >= LevelRow.coins_big ? friend : null;
        target ??= Enumerable.Range(0, 3).Select(_ => RandomBot()).MaxBy(bot => bot.Coins)!;
        _data.Raided = target;
        return target;
    }

    private Neighbour ChooseAttackTarget()
    {
        // Twenty random tries keep the search finite; after that the tutorial target is used
        // without a further test.
        for (var i = 0; i < 20; i++)
        {
            if (RandomBot() is var bot && CanBeStruck(bot))
            {
                return bot;
            }
        }

        return Look(Bots.TutorialTarget)!;
    }

    private Neighbour RandomBot() => _game.Bots.View(Bots.Regular.ElementAt(Roll(Bots.Regular.Count())), _data, Now);

    /// <summary>
    /// A target with no buildings at all, or with its location finished, cannot be struck.
    /// </summary>
    private bool CanBeStruck(Neighbour target)
    {
        var top = Settings.worlds[target.World].location[target.Location].building_level_count;
        return target.Buildings != 0 && !BuildingsWord.IsFinished(target.Buildings, top);
    }

    /// <summary>Any player by id, as this one sees him.</summary>
    private Neighbour? Look(ulong dbid) =>
        Bots.IsBot(dbid) ? _game.Bots.View(dbid, _data, Now)
        : dbid == DbId ? ToNeighbour()
        : _game.Find(dbid)?.ToNeighbour();

    private Neighbour ToNeighbour() => new(
        DbId, _data.Name, _data.Icon, _data.Level, _data.Coins, _data.Buildings, _data.World, _data.Location, (uint)_data.Stars);

    private StrikeResult Strike(ulong target, int building)
    {
        if (!Bots.IsBot(target))
        {
            // A real player's own object decides the outcome; if no such player is found, the
            // strike counts as Shield.
            return _game.Find(target)?.Suffer(ToNeighbour(), building) ?? StrikeResult.Shield;
        }

        // Of 100 rolls, 0 to 19 give Shield, 20 to 24 Dravik and 25 to 99 a hit.
        var luck = Roll(100);
        if (luck < 25)
        {
            return luck < 20 ? StrikeResult.Shield : StrikeResult.Dravik;
        }

        RememberHit(target, BuildingsWord.Strike(Look(target)!.Buildings, building), 0);
        return StrikeResult.Hit;
    }

    /// <summary>
    /// Takes the coins from the target only; the caller has already credited the raider.
    /// </summary>
    private void Rob(ulong target, long coins)
    {
        if (Bots.IsBot(target))
        {
            RememberHit(target, Look(target)!.Buildings, (ulong)coins);
        }
        else
        {
            _game.Find(target)?.SufferRaid(ToNeighbour(), coins);
        }
    }

    private void RememberHit(ulong bot, uint buildings, ulong taken)
    {
        // Expired hits go first, so that coins taken in an earlier slot are not added to the new
        // sum. The keys are copied to an array before the dictionary is changed.
        foreach (var old in _data.Hits.Where(hit => hit.Value.Until <= Now).Select(hit => hit.Key).ToArray())
        {
            _data.Hits.Remove(old);
        }

        taken += _data.Hits.GetValueOrDefault(bot)?.Taken ?? 0;
        // The hit lasts to the end of the current slot: with a Slot of 100, a hit at 250 holds
        // until 300. Buildings are replaced by the newest state, while the coins taken add up.
        _data.Hits[bot] = new PlayerData.BotHit(((Now / Bots.Slot) + 1) * Bots.Slot, buildings, taken);
    }
}
