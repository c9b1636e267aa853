using Velmora.GameData;

namespace Velmora.Services;

/// <summary>How far the player is in his tutorials, and what they may ask for.</summary>
internal sealed class Tutorial(Player player) : Feature<Tutorial.State>(player, data => data.Tutorial)
{
    /// <summary>The end of the first road: after it the reels deal everything.</summary>
    private const uint BaseBit = (uint)fue_complete_masks.GIFT_OUT_OF_SPINS;

    /// <summary>The only one that comes again: it is shown for each tournament.</summary>
    private const uint TournamentBit = (uint)fue_complete_masks.TOURNAMENT_PLAYNOW_POPUP;

    /// <summary>Who reaches this level isn't led any longer, nor spared: by then everybody has finished the first road.</summary>
    private const int FirstFreeLevel = 3;

    /// <summary>With so many spins a resumed tutorial can be played to its end; with fewer it gets one more.</summary>
    private const int TopUp = 18;

    /// <summary>All the spins tutorials add in a player's life, for one who resumes them again and again.</summary>
    private const int MostSpins = 5;

    /// <summary>Outcomes that tutorials may order in a player's life; they need four, and more only when resumed.</summary>
    private const int MostWishes = 12;

    public static AccountPart Part { get; } = new AccountPart<Tutorial>(player => player.Tutorial)
    {
        Properties =
        {
            ["fue_mask_complete"] = tutorial => tutorial.Data.Mask,
            ["fue_current_id"] = tutorial => tutorial.Data.Id,
            ["fue_last_stage"] = tutorial => tutorial.Data.Stage,
            ["fue_last_check_point_stage"] = tutorial => tutorial.Data.Checkpoint,
        },
        Requests =
        {
            { "fueSetStages", (Tutorial tutorial, byte id, byte stage, byte checkpoint) => tutorial.SetStage(id, stage, checkpoint) },
            { "fueComplete", (Tutorial tutorial, int mask) => tutorial.SetMask(tutorial.Data.Mask | (uint)mask) },
            { "fueUncomplete", (Tutorial tutorial, int mask) => tutorial.SetMask(tutorial.Data.Mask & ~((uint)mask & TournamentBit)) },
            { "reqAddFUESpin", (Tutorial tutorial, int _) => tutorial.AddSpin() },
            { "cheatsSetBalance", (Tutorial tutorial, int balance) => tutorial.ChooseBalance(balance) },
            { "updateFUE" },
        },
    };

    public bool IsBaseDone => (Data.Mask & BaseBit) != 0;

    /// <summary>Still on the first road: his reels show coins, and nothing befalls him. Who never finishes it is no beginner for ever.</summary>
    public bool IsBeginner => !IsBaseDone && Player.Level < FirstFreeLevel;

    /// <summary>The player is in a tutorial, whatever the client says: the one taken up last is not finished yet.</summary>
    private bool IsPlaying =>
        Enum.IsDefined(Current) && (Data.Mask & (uint)Current.Mask()) == 0;

    private FUETypes Current => (FUETypes)Data.Id;

    private bool MayChooseBalance => Game.AllowsCheats || (Current == FUETypes.Base && IsPlaying && IsBeginner);

    /// <summary>
    /// The table of outcomes for a spin. The first tutorial may choose one, as may the debug panel; each spin from it counts as
    /// an order, so whoever never finishes the tutorial gains nothing.
    /// </summary>
    public int TakeBalance() => Data.Balance != 0 && MayChooseBalance && (Game.AllowsCheats || TakeWish()) ? Data.Balance : 0;

    private void ChooseBalance(int balance)
    {
        if (MayChooseBalance)
        {
            Data.Balance = balance;
        }
    }

    /// <summary>Whether a tutorial may order this spin's outcome; each order counts.</summary>
    public bool TakeWish()
    {
        var isGranted = IsPlaying && Player.Level < FirstFreeLevel && Data.Wishes < MostWishes;
        Data.Wishes += isGranted ? 1 : 0;
        return isGranted;
    }

    /// <summary>
    /// Whether an ordered outcome wins anything. A tutorial that is taken up again must show its strike again, but that was paid
    /// the first time. None is about winning spins.
    /// </summary>
    public bool TakeWin(ESlot outcome)
    {
        var isNew = outcome != ESlot.spin && !Data.Won.Contains(outcome);
        if (isNew)
        {
            Data.Won.Add(outcome);
        }

        return isNew;
    }

    /// <summary>The attack that comes once after the tutorial about the fuel bar.</summary>
    public bool TakeAttack()
    {
        var isGranted = IsBaseDone && !Data.HasForcedAttack;
        Data.HasForcedAttack |= isGranted;
        return isGranted;
    }

    /// <summary>Whether a strike that the player has left comes again, to be paid then: the tutorial that ordered it goes on.</summary>
    public bool TakeBack(ESlot strike) => IsPlaying && Data.Wishes < MostWishes && Data.Won.Remove(strike);

    /// <summary>The first road is over. False when it was before. The client says so, too, once it has shown the gift that ends it.</summary>
    public bool End()
    {
        var isNew = !IsBaseDone;
        Data.Mask |= BaseBit;
        return isNew;
    }

    private void SetMask(uint mask)
    {
        Data.Mask = mask;
        Push("fue_mask_complete");
    }

    private void SetStage(int id, int stage, int checkpoint)
    {
        Data.Id = id;
        Data.Stage = stage;
        Data.Checkpoint = checkpoint;
        Push("fue_current_id");
        Push("fue_last_stage");
        Push("fue_last_check_point_stage");
    }

    private void AddSpin()
    {
        if (IsBeginner && Player.Spins < TopUp && Data.Spins < MostSpins)
        {
            Data.Spins++;
            Player.AddSpins(1, EFrom.fuespin);
        }
    }

    public sealed class State
    {
        public uint Mask { get; set; }
        public int Id { get; set; }
        public int Stage { get; set; }
        public int Checkpoint { get; set; }

        /// <summary>Outcomes that tutorials have ordered so far.</summary>
        public int Wishes { get; set; }

        /// <summary>Ordered outcomes that were paid.</summary>
        public List<ESlot> Won { get; set; } = [];

        /// <summary>Spins that tutorials have added so far.</summary>
        public int Spins { get; set; }

        public bool HasForcedAttack { get; set; }

        /// <summary>Which table of outcomes holds while no event names another.</summary>
        public int Balance { get; set; }
    }
}
