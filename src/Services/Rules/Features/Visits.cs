using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What others do to the player, and what protects him.</summary>
internal sealed class Visits(Player player) : Feature<Visits.State>(player, data => data.Visits)
{
    private const int MaxShields = 3;

    /// <summary>Seconds that an island is left alone for each of the first visitors.</summary>
    private const int SecondsAlone = 4 * 3600;
    private const int MostAlone = 3;

    /// <summary>
    /// Strikes of other players that harm one in a day, and in all while he is away: spins can be bought, and nobody's island falls for
    /// that, nor does a friend empty the purse of who is on holiday.
    /// </summary>
    private const int MostADay = 12;

    public static AccountPart Part { get; } = new AccountPart<Visits>(player => player.Visits)
    {
        Properties =
        {
            ["shields"] = visits => visits.Data.Shields,
        },
        DebugRequests =
        {
            { "cheatAddShield", visits => visits.AddShield() },
        },
    };

    public bool HasAllShields => Data.Shields >= MaxShields;

    /// <summary>The most that any raider can take at once.</summary>
    private long Loose => (long)Player.Coins / 10;

    /// <summary>Never between a strike and its end, nor to a beginner.</summary>
    private bool MayCome => Player.Strikes.Open is null && !Player.Tutorial.IsBeginner && Player.Level > 0;

    /// <summary>Bots come by from time to time.</summary>
    public void Count()
    {
        if ((long)Player.Machine.SpinCounter < Data.Next)
        {
            return;
        }

        Data.Next = (long)Player.Machine.SpinCounter + (StartValues.SpinsBetweenVisits / 2) + Roll(StartValues.SpinsBetweenVisits);
        if (MayCome)
        {
            Receive();
        }
    }

    public void AddShield()
    {
        Data.Shields = Math.Min(Data.Shields + 1, MaxShields);
        Push("shields");
    }

    /// <summary>Bots also come where nobody has played for hours, whether the game is closed or waits behind other windows.</summary>
    public override void KeepTime()
    {
        var due = (int)Math.Clamp((Now - Player.LastSeen) / SecondsAlone, 0, MostAlone);
        if (due <= Data.Alone)
        {
            Data.Alone = due;
            return;
        }

        while (MayCome && Data.Alone < due)
        {
            Data.Alone++;
            Receive();
        }
    }

    private void Receive()
    {
        var visitor = Player.Look(Player.Companions.ChooseVisitor())!;
        var loot = Math.Min(Loose, LevelRow.coins_big * 2L);
        if (Roll(100) < 25 && loot > 0)
        {
            SufferRaid(visitor, loot);
            return;
        }

        var built = Enumerable.Range(0, BuildingsWord.Count).Where(id => BuildingsWord.Level(Player.Village.Buildings, id) > 0).ToArray();
        if (built.Length > 0)
        {
            Suffer(visitor, built[Roll(built.Length)]);
        }
    }

    /// <summary>Nothing befalls a beginner, whoever strikes: his tutorials count on his buildings and coins.</summary>
    public Strikes.Outcome Suffer(Neighbour visitor, int building)
    {
        if (Player.Tutorial.IsBeginner || !MayHarm(visitor))
        {
            return Strikes.Outcome.Shield;
        }

        if (Player.Helpers.IsHelping(HelperIDs.DRAVIK))
        {
            Call("onDravikAction");
            Report(EEventType.attack_failed, visitor, 0);
            return Strikes.Outcome.Dravik;
        }

        if (Data.Shields > 0)
        {
            Data.Shields--;
            Player.Analytics.Move(AnalyticsProductType.Shield, -1, AnalyticsTrigger.Location, Player.Village.Location, AnalyticsTriggerSource.Attack);
            Push("shields");
            Report(EEventType.attack_failed, visitor, 0);
            return Strikes.Outcome.Shield;
        }

        // Where he has built nothing, he has moved on while the other took aim: there is nothing to tell.
        if (BuildingsWord.Level(Player.Village.Buildings, building) > 0)
        {
            Player.Village.Suffer(building);
            Report(EEventType.attack, visitor, 0);
        }

        return Strikes.Outcome.Hit;
    }

    public void SufferRaid(Neighbour visitor, long coins)
    {
        coins = Math.Min(coins, Loose);
        if (Player.Tutorial.IsBeginner || coins == 0 || !MayHarm(visitor))
        {
            return;
        }

        Player.AddCoins(-coins, EFrom.raidme);
        Report(EEventType.loot, visitor, coins);
    }

    /// <summary>Bots come at a pace of their own. Other players must be friends, or take revenge: they may have parted since the strike began.</summary>
    private bool MayHarm(Neighbour visitor) => Bots.IsBot(visitor.DbId)
        || (MayStrike(visitor.DbId) && Data.StrikesAlone.Take(Player.LastSeen, MostADay) && Data.Strikes.Take(Game.Today, MostADay));

    /// <summary>The debug panel may send anybody.</summary>
    private bool MayStrike(ulong visitor) =>
        Game.AllowsCheats || Player.Friends.IsFriend(visitor) || Game.Find(visitor)?.Inbox.HasCome(Player.DbId) == true;

    /// <summary>The toast comes after the balances: it takes the notice of the loss from their queue.</summary>
    private void Report(EEventType type, Neighbour visitor, long coins)
    {
        Player.Inbox.Add(type, visitor.DbId, coins);
        Call("isMeAchtung", (int)type, visitor.ToUserInfo(), coins);
        Player.Changed();
    }

    public sealed class State
    {
        public long Next { get; set; }
        public int Shields { get; set; }

        /// <summary>Who has come since the player was last at home.</summary>
        public int Alone { get; set; }

        /// <summary>Of other players.</summary>
        public DayMeasure Strikes { get; set; } = new();

        /// <summary>The same since the player was last seen, which takes the place of the day.</summary>
        public DayMeasure StrikesAlone { get; set; } = new();
    }
}
