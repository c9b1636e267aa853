using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Attacks and raids on others.</summary>
internal sealed class Strikes(Player player) : Feature<Strikes.State>(player, data => data.Strikes)
{
    /// <summary>Per cent of a raid's full prize in each bag; a location has as many bags.</summary>
    private static readonly int[] Bags = [100, 50, 25, 10, 0];

    public static AccountPart Part { get; } = new AccountPart<Strikes>(player => player.Strikes)
    {
        Requests =
        {
            { "reqChangeAttackEnemyFromDBID", (Strikes strikes, ulong target) => strikes.ChangeTarget(target) },
            { "reqAttackEnemyFromDBID", (Strikes strikes, ulong target, int building, byte _) => strikes.Attack(target, building) },
            { "reqRaidTimeLordFromDBID", (Strikes strikes, ulong _, byte bag, ulong _) => strikes.Raid(bag) },
            { "reqRaidTimeLordFromDBIDFUE", (Strikes strikes, ulong _, byte _, ulong coins) => strikes.TutorialRaid(coins) },

            // Nothing waits for an answer to these.
            { "reqAddToBattlesQueue" },
            { "reqDeleteFromBattlesQueue" },
        },
        DebugRequests =
        {
            { "getTimeLordFromDBID", (Strikes strikes, ulong target) => strikes.SetRaidTarget(target) },
        },
    };

    public OpenStrike? Open => Data.Open;

    public enum Outcome
    {
        Shield = 0,
        Dravik = 1,
        Hit = 2,
    }

    private long RaidPrize => Math.Min(
        LevelRow.max_raid,
        (long)(Settings.multiplier_raid * (float)(Data.Raided?.Coins ?? 0)));

    public void Begin(ESlot kind, int bet, ulong proposed, bool isOrdered)
    {
        Neighbour target;
        if (kind == ESlot.loot)
        {
            target = Data.Raided ?? ChooseRaidTarget();
        }
        else
        {
            // The debug panel may name anybody.
            var mayBe = Player.Friends.IsFriend(proposed) || (Game.AllowsCheats && proposed != 0 && proposed != Player.DbId);
            target = mayBe && Player.Look(proposed) is { } chosen && CanBeStruck(chosen) ? chosen : ChooseAttackTarget();
        }

        var strikes = kind == ESlot.attack && Player.Helpers.IsHelping(HelperIDs.BELRIC) ? 2 : 1;
        Data.Open = new OpenStrike(kind, bet, target.DbId, strikes, isOrdered);
        ShowTarget(target, kind);
    }

    /// <summary>Pays for a strike that was left open what an average one brings, so that nothing is lost by a cut connection and nothing won by one.</summary>
    public void Settle()
    {
        if (Data.Open is not { } strike)
        {
            return;
        }

        Data.Open = null;
        if (strike.IsOrdered && Player.Tutorial.TakeBack(strike.Kind))
        {
            return;
        }

        if (strike.Kind == ESlot.attack)
        {
            Earn(((LevelRow.attack * 3L) + LevelRow.failed_attack) / 4 * strike.Left, EFrom.attack);
        }
        else
        {
            var prize = RaidPrize * Bags.Sum() / (100 * Bags.Length);
            Earn(prize, EFrom.we_are_raid);
            Rob(strike.Target, strike.Bet > 0 ? prize : 0);
            Data.IsRaidTargetUsed = true;
        }

        void Earn(long coins, EFrom from)
        {
            Player.AddCoins(coins * strike.Bet, from);
            if (!Player.IsOnline)
            {
                Player.Analytics.Move(AnalyticsProductType.Coins, coins * strike.Bet, AnalyticsTrigger.Multiplier, strike.Bet, AnalyticsTriggerSource.Attack);
            }
        }
    }

    private void ShowTarget(Neighbour target, ESlot kind)
    {
        var record = target.ToEnemy();
        record["reward_type"] = (int)kind;
        Call("setAttackEnemy", record);
    }

    /// <summary>
    /// Always answered: the screens wait for the new target under a cover. Chance has no part in it, or who asks again and again
    /// could look into it.
    /// </summary>
    private void ChangeTarget(ulong wanted)
    {
        var strike = Data.Open is { Kind: ESlot.attack } open ? open : null;
        var isOffered = Player.Friends.IsFriend(wanted) || wanted is Bots.TutorialTarget or Bots.TutorialAttacker || Player.Inbox.HasCome(wanted);
        var chosen = isOffered && wanted != Player.DbId ? Player.Look(wanted) : null;
        if (strike is not null && chosen is not null && !CanBeStruck(chosen))
        {
            // The player is shown that there is nothing to strike, and chooses again. Until then the strike keeps its old target.
            ShowTarget(chosen, ESlot.attack);
            return;
        }

        var target = chosen is not null && CanBeStruck(chosen) ? chosen
            : (strike is null ? null : wanted == 0 ? NextAfter(strike.Target) : Player.Look(strike.Target)) ?? Player.Look(Bots.TutorialTarget)!;
        if (strike is not null)
        {
            Data.Open = strike with { Target = target.DbId };
        }

        ShowTarget(target, ESlot.attack);
    }

    private void Attack(ulong wanted, int building)
    {
        if (Data.Open is not { Kind: ESlot.attack } strike || strike.Target != wanted || building is < 0 or >= BuildingsWord.Count)
        {
            Call("onReqAttackEnemyFromDBID", AttackRecord(Outcome.Shield, 0));
            return;
        }

        Data.Open = strike.Left > 1 ? strike with { Left = strike.Left - 1 } : null;
        var result = Strike(wanted, building);
        var coins = (result == Outcome.Hit ? LevelRow.attack : (long)LevelRow.failed_attack) * strike.Bet;
        Player.AddCoins(coins, EFrom.attack);
        if (Player.Tournament.Row is { } tournament)
        {
            Player.Tournament.AddSymbols(result == Outcome.Hit ? tournament.attack_reward_amount : tournament.attack_shield_reward_amount, EFrom.attack);
        }

        Player.Quests.Advance(QuestType.daily_quest_type_attack);
        var isRevenge = Player.Inbox.HasCome(wanted);
        if (Player.Friends.IsFriend(wanted))
        {
            Player.Quests.Advance(isRevenge ? QuestType.daily_quest_type_friends_revenge_attack : QuestType.daily_quest_type_friends_attack);
        }
        else if (isRevenge)
        {
            Player.Quests.Advance(QuestType.daily_quest_type_revenge_attack);
        }

        Call("onReqAttackEnemyFromDBID", AttackRecord(result, coins));
    }

    private static Dictionary<string, object> AttackRecord(Outcome result, long coins) =>
        new() { ["success"] = (int)result, ["coins"] = coins };

    private void Raid(int bag)
    {
        if (Data.Open is not { Kind: ESlot.loot } strike || bag < 0 || bag >= Bags.Length)
        {
            AnswerRaid([.. Bags.Select(_ => 0L)], 0);
            return;
        }

        if (strike.IsOrdered)
        {
            TutorialRaid(TutorialRaidPrize.Least);
            return;
        }

        Data.Open = null;
        var prize = RaidPrize * strike.Bet;
        var shares = Bags.ToArray();
        for (var i = shares.Length - 1; i > 0; i--)
        {
            var other = Roll(i + 1);
            (shares[i], shares[other]) = (shares[other], shares[i]);
        }

        // Quorvin leaves the first three: the emptiest vanish.
        if (Player.Helpers.IsHelping(HelperIDs.QUORVIN))
        {
            shares = [.. shares.OrderBy(share => share < Bags[2])];
        }

        var values = shares.Select(share => prize * share / 100).ToList();
        Player.AddCoins(values[bag], EFrom.we_are_raid);
        Rob(strike.Target, values[bag] / Math.Max(1, strike.Bet));
        var isBig = shares[bag] == Bags[0];
        if (Player.Tournament.Row is { } tournament)
        {
            Player.Tournament.AddSymbols(isBig ? tournament.big_raid_reward_amount : tournament.raid_reward_amount, EFrom.we_are_raid);
        }

        if (isBig)
        {
            Player.Quests.Advance(QuestType.daily_quest_type_raid_find_big);
        }

        AnswerRaid(values, values[bag]);
        RenewRaidTarget();
    }

    /// <summary>The tutorial shows a sum of its own and always opens the first bag; all bags hold the same, so every picture is right.</summary>
    private void TutorialRaid(ulong coins)
    {
        if (Data.Open is not { Kind: ESlot.loot, IsOrdered: true })
        {
            Raid(0);
            return;
        }

        Data.Open = null;
        var prize = (long)Math.Clamp(coins, TutorialRaidPrize.Least, TutorialRaidPrize.Most);
        Player.AddCoins(prize, EFrom.we_are_raid);
        AnswerRaid([.. Bags.Select(_ => prize)], prize);
        RenewRaidTarget();
    }

    private void AnswerRaid(List<long> values, long coins) =>
        Call("onReqRaidTimeLordFromDBID", new Dictionary<string, object> { ["tryes"] = values }, coins);

    public override void PushLists() => Call("setTimeLord", (Data.Raided ?? ChooseRaidTarget()).ToEnemy());

    public void RenewRaidTarget()
    {
        ChooseRaidTarget();
        PushLists();
    }

    /// <summary>Somebody who was a friend is not raided any more. A raid that has begun ends as it was shown.</summary>
    public void Spare(ulong dbid)
    {
        if (Data.Raided?.DbId == dbid && Data.Open is not { Kind: ESlot.loot })
        {
            RenewRaidTarget();
        }
    }

    public void ReplaceUsedTarget()
    {
        if (Data.IsRaidTargetUsed)
        {
            RenewRaidTarget();
        }
    }

    /// <summary>
    /// The client proposes a friend for the raid after the next, or mostly nobody. Only its last word counts: each spin has one, and else
    /// nearly all raids would be on friends.
    /// </summary>
    public void Propose(ulong raidTarget) => Data.NextRaidTarget = Player.Friends.IsFriend(raidTarget) ? raidTarget : 0;

    public BotHit? HitOn(ulong bot) => Data.Hits.GetValueOrDefault(bot);

    public override void ForgetTheFuture()
    {
        foreach (var bot in Data.Hits.Where(hit => hit.Value.Until > Now + Bots.Slot).Select(hit => hit.Key).ToArray())
        {
            Data.Hits.Remove(bot);
        }
    }

    private void SetRaidTarget(ulong target)
    {
        if (Player.Look(target) is { } chosen)
        {
            Data.Raided = chosen;
            PushLists();
        }
    }

    /// <summary>
    /// The friend whom the client proposes, unless there is too little to take from him. He carries no more than a bot would, at the
    /// player's level or at his own if that is lower: so a rich friend, perhaps the player's own second account, is no better mark than
    /// a bot, and one who is far behind keeps his savings.
    /// </summary>
    private Neighbour ChooseRaidTarget()
    {
        Data.IsRaidTargetUsed = false;
        var proposed = Data.NextRaidTarget;
        Data.NextRaidTarget = 0;
        Neighbour? target = null;
        if (Player.Friends.IsFriend(proposed) && Player.Look(proposed) is { } friend)
        {
            var purse = Math.Min(LevelRow.max_raid, Settings.levels[Math.Min(friend.Level, Settings.levels.Count - 1)].max_raid) * (long)Bots.FullestPurse / 100;
            target = friend with { Coins = Math.Min(friend.Coins, (ulong)purse) };
            target = (long)target.Coins >= LevelRow.coins_big ? target : null;
        }

        target ??= Enumerable.Range(0, 3).Select(_ => RandomBot()).MaxBy(bot => bot.Coins)!;
        Data.Raided = target;
        return target;
    }

    private Neighbour ChooseAttackTarget()
    {
        for (var i = 0; i < 20; i++)
        {
            if (RandomBot() is var bot && CanBeStruck(bot))
            {
                return bot;
            }
        }

        return Player.Look(Bots.TutorialTarget)!;
    }

    /// <summary>Somebody else, for who leaves the choice to the game: all in turn, for an unpaid request may neither draw from the player's chance nor show it.</summary>
    private Neighbour? NextAfter(ulong present)
    {
        var all = Bots.Regular;
        var place = Enumerable.Range(0, all.Count).FirstOrDefault(i => all[i] == present, Chance.Of(all.Count, present, Player.DbId));
        return Enumerable.Range(1, all.Count - 1).Select(step => Player.Look(all[(place + step) % all.Count])!).FirstOrDefault(CanBeStruck);
    }

    private Neighbour RandomBot() => Player.Look(Bots.Regular[Roll(Bots.Regular.Count)])!;

    private bool CanBeStruck(Neighbour target)
    {
        var top = Settings.worlds[target.World].location[target.Location].building_level_count;
        return target.Buildings != 0 && !BuildingsWord.IsFinished(target.Buildings, top);
    }

    private Outcome Strike(ulong target, int building)
    {
        if (!Bots.IsBot(target))
        {
            return Game.Find(target)?.Visits.Suffer(Player.ToNeighbour(), building) ?? Outcome.Shield;
        }

        // A newcomer's first strike hits.
        var luck = Roll(100);
        if (luck < 25 && (target != Bots.TutorialTarget || !Player.Tutorial.IsBeginner))
        {
            return luck < 20 ? Outcome.Shield : Outcome.Dravik;
        }

        RememberHit(target, BuildingsWord.Strike(Player.Look(target)!.Buildings, building), 0);
        return Outcome.Hit;
    }

    private void Rob(ulong target, long coins)
    {
        if (Bots.IsBot(target))
        {
            RememberHit(target, Player.Look(target)!.Buildings, (ulong)coins);
        }
        else
        {
            Game.Find(target)?.Visits.SufferRaid(Player.ToNeighbour(), coins);
        }
    }

    private void RememberHit(ulong bot, uint buildings, ulong taken)
    {
        foreach (var old in Data.Hits.Where(hit => hit.Value.Until <= Now).Select(hit => hit.Key).ToArray())
        {
            Data.Hits.Remove(old);
        }

        Player.Companions.Anger(bot);
        taken += HitOn(bot)?.Taken ?? 0;
        Data.Hits[bot] = new BotHit(((Now / Bots.Slot) + 1) * Bots.Slot, buildings, taken);
    }

    public sealed class State
    {
        public OpenStrike? Open { get; set; }

        /// <summary>Whom the player raids next, as he was shown: what his purse promised is what the bags hold.</summary>
        public Neighbour? Raided { get; set; }

        public ulong NextRaidTarget { get; set; }
        public bool IsRaidTargetUsed { get; set; }
        public Dictionary<ulong, BotHit> Hits { get; set; } = [];
    }

    /// <summary>An attack or raid the player has won at the reels and not yet carried out.</summary>
    /// <param name="Bet">0 for one that is only shown.</param>
    /// <param name="IsOrdered">A tutorial has ordered it.</param>
    public sealed record OpenStrike(ESlot Kind, int Bet, ulong Target, int Left, bool IsOrdered = false);

    /// <summary>What this player did to a bot, until the bot has mended it.</summary>
    public sealed record BotHit(long Until, uint Buildings, ulong Taken);
}
