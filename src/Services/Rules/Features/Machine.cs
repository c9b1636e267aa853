/*
 * Runs the slot machine from the bet to the answer. Both spin requests first go through Charge,
 * which refuses or takes the bet; DealOutcome then picks an outcome and its reels, and Pay turns
 * them into spins, fuel, a strike or a call to Answer. A tutorial's coin win skips the deal and
 * goes straight to Answer. Data.SpinCounter, raised in Charge, times the helper's gift in Pay, and
 * Data.Waits carries the outcomes' waiting times from one spin to the next.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The reels: what a spin costs, what comes and what it pays.</summary>
internal sealed class Machine(Player player) : Feature<Machine.State>(player, data => data.Machine)
{
    /// <summary>An outcome not dealt for so many spins comes next, so a session of a hundred shows them all.</summary>
    private const int LongestWait = 75;

    /// <summary>Tomvale finds spins at every so many of the player's spins.</summary>
    private const int TomvaleEvery = 10;

    public static AccountPart Part { get; } = new AccountPart<Machine>(player => player.Machine)
    {
        Properties =
        {
            ["analytics_spin_counter"] = machine => machine.Data.SpinCounter,
        },
        Requests =
        {
            { "reqSpinButton", (Machine machine, int bet, ulong attackTarget, ulong nextRaidTarget, ulong _, int balance, int _) => machine.Spin(bet, attackTarget, nextRaidTarget, balance) },
            { "reqSpinButtonFUE", (Machine machine, byte kind, ulong wish, int bet) => machine.TutorialSpin(kind, wish, bet) },
        },
    };

    public ulong SpinCounter => Data.SpinCounter;

    /// <summary>Between his tutorials a beginner's reels show coins.</summary>
    private ESlot Unordered => Player.Tutorial.IsBeginner ? ESlot.coin : ESlot.any_other_and_not_coins;

    private void Spin(int bet, ulong attackTarget, ulong nextRaidTarget, int balanceId)
    {
        if (!Charge(bet))
        {
            return;
        }

        // Comes after Charge, which settles the last strike and replaces a used target before a
        // new one is proposed.
        Player.Strikes.Propose(nextRaidTarget);
        var (outcome, row) = DealOutcome(BalanceFor(balanceId), Unordered);
        Pay(outcome, row, bet, attackTarget);
    }

    /// <summary>
    /// The client names the outcome while a tutorial leads it. At any other time, and with any other wish,
    /// this is a spin like all others.
    /// </summary>
    private void TutorialSpin(int kind, ulong wish, int bet)
    {
        if (!Charge(bet))
        {
            return;
        }

        // What the second step of the building that the tutorial is about costs more than the player has.
        var missing = LevelRow.building_prices[2][1] - (long)Math.Min(Player.Coins, long.MaxValue);
        // The two Take calls stand last, so they run only when the conditions before them hold.
        // With a price of 1000 and 400 coins, 600 are missing: a wish of 5000 pays 600, a wish of
        // 300 pays 300.
        if (kind == 3 && wish > 0 && missing > 0 && Player.Tutorial.TakeWish() && Player.Tutorial.TakeWin(ESlot.coin))
        {
            var coins = (long)Math.Min(wish, (ulong)missing);
            // This way out does not pass through Pay, so the charged spins have to be pushed here,
            // ahead of the result.
            Push("spins");
            Answer(ESlot.coin, coins, [ESlot.coin, ESlot.coin, ESlot.coin], coins, bet);
            return;
        }

        var (table, forced, isOrdered) = (0, Unordered, false);
        // An attack wish that TakeWish turns down still gets its chance in the next branch.
        if (kind == 2 && wish is (ulong)ESlot.shield or (ulong)ESlot.attack or (ulong)ESlot.loot && Player.Tutorial.TakeWish())
        {
            forced = (ESlot)wish;
            isOrdered = Player.Tutorial.TakeWin(forced);
            // Without TakeWin the wished outcome comes all the same, but with a bet of 0: it fills
            // no fuel and earns no helper spins. The spins taken by Charge stay taken.
            bet = isOrdered ? bet : 0;
        }
        else if (kind == 2 && wish == (ulong)ESlot.attack && Player.Tutorial.TakeAttack())
        {
            // It comes once after the tutorial about the fuel bar.
            forced = ESlot.attack;
        }
        else
        {
            table = Player.Tutorial.TakeBalance();
        }

        var (outcome, row) = DealOutcome(table, forced);
        Pay(outcome, row, bet, attackTarget: 0, isOrdered);
    }

    private bool Charge(int bet)
    {
        // Checked before anything changes, so a refused spin leaves the counter, quests and
        // strikes as they were. The client still gets an answer, with three coins on the reels and
        // success false.
        if (!IsBetOffered(bet) || Player.Spins < bet)
        {
            Call("onReqSpinButton", SpinResult(ESlot.nothing, 0, [ESlot.coin, ESlot.coin, ESlot.coin], success: false));
            return false;
        }

        Player.Strikes.Settle();
        Player.Strikes.ReplaceUsedTarget();
        Player.FuelBar.DelayEnd();
        Player.CountSpins(-bet, EFrom.spin);
        Data.SpinCounter++;
        Player.Quests.Advance(QuestType.daily_quest_type_sm_spins);
        if (bet is >= 2 and <= 4)
        {
            // Relies on the three quest types having consecutive values: a bet of 2 adds 0, 3 adds
            // 1 and 4 adds 2.
            Player.Quests.Advance(QuestType.daily_quest_type_bet_x2 + (bet - 2));
        }

        return true;
    }

    private bool IsBetOffered(int bet)
    {
        bool Has(XBet list) => list.data.Exists(row => row.bets_multiplier == bet && row.level <= ShownLevel);
        // A bet of zero or less must not pass, as Charge would then give spins instead of taking
        // them. The first list is open at any time, another one only while the event with its key
        // runs.
        return bet > 0 && Settings.slot_xbets.Count > 0 && (Has(Settings.slot_xbets[0])
            || (Game.ActiveEvent(GameEventType.XBet) is { } today && Settings.slot_xbets.Exists(list => list.event_key == today.event_key && Has(list))));
    }

    /// <summary>The event's balance only while the event runs, whatever the client says.</summary>
    private int BalanceFor(int id)
    {
        var row = Settings.sm_balance_multiplier.Find(balance => balance.id == id);
        return row is not null && Game.ActiveEvent(GameEventType.BalanceMultipliyer)?.event_key == row.event_key ? row.id : Player.Tutorial.TakeBalance();
    }

    private (ESlot Kind, Slots Row) DealOutcome(int group, ESlot forced)
    {
        var table = Game.Outcomes(group);
        // Waits are kept by position in the table. The list grows to the table's length, so that
        // the loops below can index it, and is not cut when a table is shorter.
        while (Data.Waits.Count < table.Count)
        {
            Data.Waits.Add(0);
        }

        // An outcome's kind is read from its first row of cells, so each outcome needs at least
        // one.
        bool CanCome(SlotsBalance outcome) => outcome.testData[0].kind != ESlot.tournament || Player.Tournament.IsInTournament;
        SlotsBalance? dealt = null;
        if (forced != ESlot.any_other_and_not_coins)
        {
            // A forced kind is not asked whether it can come. If the table lacks it, dealt stays
            // null and the usual draw follows.
            dealt = table.Find(outcome => outcome.testData[0].kind == forced);
        }

        for (var i = 0; i < table.Count && dealt is null; i++)
        {
            // When several outcomes are overdue, the first in the table comes now and the others
            // keep waiting for the next spins.
            if (Data.Waits[i] >= LongestWait && CanCome(table[i]))
            {
                dealt = table[i];
            }
        }

        dealt ??= Player.Pick(table, outcome => CanCome(outcome) ? outcome.chance : 0) ?? table[0];
        for (var i = 0; i < table.Count; i++)
        {
            // One that cannot come is held at 0, or the tournament symbol would be overdue the
            // moment a tournament starts. Any other rises by 1: after 75 spins without it, it is
            // due on the next.
            Data.Waits[i] = ReferenceEquals(table[i], dealt) || !CanCome(table[i]) ? 0 : Data.Waits[i] + 1;
        }

        // The second draw chooses the cells shown. The kind that is paid comes from this row, not
        // from the outcome's first one.
        var row = Player.Pick(dealt.testData, cells => cells.chance) ?? dealt.testData[0];
        return (row.kind, row);
    }

    private void Pay(ESlot kind, Slots row, int bet, ulong attackTarget, bool isOrdered = false)
    {
        // Charge has already counted this spin, so the gift falls on the 10th, 20th and so on, and
        // gives the bet back: 3 spins for a bet of 3.
        var helperSpins = Player.Helpers.IsHelping(HelperIDs.TOMVALE) && Data.SpinCounter % TomvaleEvery == 0 ? bet : 0;
        if (helperSpins > 0)
        {
            Player.CountSpins(helperSpins, EFrom.helper);
        }

        // With no room for a shield the bet is returned as spins instead. The kind changes before
        // the amount is worked out, because the amount depends on it.
        if (kind == ESlot.shield && Player.Visits.HasAllShields)
        {
            kind = ESlot.shield_energy;
        }

        // Coin rows hold percentages, and the division comes before the bet: 150 * 25 / 100 is 37,
        // so a bet of 2 pays 74, not 75.
        var amount = kind switch
        {
            ESlot.coin => LevelRow.coins_big * (long)row.amount / 100 * bet,
            ESlot.coin_pack => LevelRow.coins_package_big * (long)row.amount / 100 * bet,
            ESlot.spin or ESlot.tournament => (long)row.amount * bet,
            ESlot.shield_energy => bet,
            ESlot.shield or ESlot.attack or ESlot.loot => 1,
            _ => 0,
        };
        if (kind is ESlot.spin or ESlot.shield_energy)
        {
            Player.CountSpins(amount, kind == ESlot.spin ? EFrom.spin_up : EFrom.spin_shield);
            Player.Quests.Advance(QuestType.daily_quest_type_sm_earn_spins, amount);
        }

        // The final balance comes before the result: the screen shows it less the win until the win has flown.
        Push("spins");
        Push("analytics_spin_counter");
        Player.FuelBar.Fill(kind, row.targetIconAmount * bet);
        if (kind is ESlot.attack or ESlot.loot)
        {
            // Strikes takes over from here; Answer is not called for an attack or a loot.
            Player.Strikes.Begin(kind, bet, attackTarget, isOrdered);
        }
        else
        {
            Answer(kind, amount, row.data, kind is ESlot.coin or ESlot.coin_pack ? amount : 0, bet);
        }

        if (helperSpins > 0)
        {
            Call("onTomvaleAction", helperSpins);
        }

        Player.Visits.Count();
    }

    /// <summary>
    /// Gives the win and then reports it. Coins are passed apart from the amount because the amount
    /// of the other kinds counts shields, symbols or spins; Pay has added the spins by now.
    /// </summary>
    private void Answer(ESlot kind, long amount, List<ESlot> cells, long coins, int bet)
    {
        if (coins > 0)
        {
            Player.AddCoins(coins, EFrom.spin);
            Player.Quests.Advance(QuestType.daily_quest_type_sm_earn_coins, coins);
            if (kind == ESlot.coin_pack && cells.TrueForAll(cell => cell == ESlot.coin_pack))
            {
                Player.Quests.Advance(QuestType.daily_quest_type_sm_earn_big_coins);
            }
        }
        else if (kind == ESlot.shield)
        {
            Player.Visits.AddShield();
            Player.Analytics.Move(AnalyticsProductType.Shield, 1, AnalyticsTrigger.Multiplier, bet, AnalyticsTriggerSource.Spin);
        }
        else if (kind == ESlot.tournament)
        {
            Player.Tournament.AddSymbols(amount, EFrom.spin);
        }

        Call("onReqSpinButton", SpinResult(kind, amount, cells, success: true));
    }

    /// <summary>
    /// Needs at least three cells. The count is cut to int.MaxValue, so a huge win does not
    /// overflow in the answer, while the player is credited with the full amount.
    /// </summary>
    private static Dictionary<string, object> SpinResult(ESlot kind, long amount, List<ESlot> cells, bool success) => new()
    {
        ["slot1"] = (int)cells[0],
        ["slot2"] = (int)cells[1],
        ["slot3"] = (int)cells[2],
        ["reward_type"] = (int)kind,
        ["reward_count"] = (int)Math.Min(amount, int.MaxValue),
        ["success"] = success,
    };

    public sealed class State
    {
        /// <summary>Spins since each outcome of the table was last dealt.</summary>
        public List<int> Waits { get; set; } = [];

        public ulong SpinCounter { get; set; }
    }
}
