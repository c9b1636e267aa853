namespace Velmora.Game;

/// <summary>The slot machine's screen.</summary>
public sealed class SlotsWindow : Window
{
    public SlotMachine slotMachine { get; } = new();

    public SpinButton spinButton { get; } = new();

    public HelperButton? helperButton { get; set; }

    public TournamentsButton? tournamentButton { get; set; }

    public SlotRewardsController? rewardsController { get; set; }

    public DailyQuestButton? dailyQuestButton { get; set; }

    protected override bool IsReported => false;

    public override void OpenWindow()
    {
        base.OpenWindow();
        gameManager?.hudManager?.ShowTop(true);
    }

    /// <summary>The reels are turning.</summary>
    public bool IsBlockInput() => !slotMachine.IsNotSpinning();
}
