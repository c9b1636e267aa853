/*
 * Fills the event's popup from the event and bar it is given. SetData stores both, swaps the panel
 * to suit the bar's target, starts the countdown and then draws the title, symbols, reward and
 * progress. Progress and section come from the account, not from the data. SetData has to come
 * before StartTimer, because the countdown reads the stored event without a null check.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Explains the running fuel-bar event: what to land on the reels, what it adds, and what the section holds.</summary>
public sealed class FuelBarEventPopup : Popup
{
    private const string Titles = "FuelbarEventPopup.Title.";

    private GameEvent? _event;
    private MainFuelBar? _currBar;
    private FuelBarEventPanelBase? _currentPanel;
    private Routine? _timerRoutine;

    /// <summary>For coins, and for everything else.</summary>
    [FromTemplate] private List<FuelBarEventPanelBase> fuelBarPanels = null!;

    [FromTemplate] private Picture topImage = null!;
    [FromTemplate] private Picture targetImage = null!;
    [FromTemplate] private Picture sliderRewardImage = null!;
    [FromTemplate] private Picture slider = null!;
    [FromTemplate] private Text timer = null!;
    [FromTemplate] private Text header = null!;
    [FromTemplate] private Text targetCount = null!;
    [FromTemplate] private Text sliderRewardAmount = null!;
    [FromTemplate] private Text sliderProgress = null!;
    [FromTemplate] private List<Sprite> rewardIcons = null!;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        if (data is not FuelBarEventPopupData given)
        {
            return;
        }

        (_event, _currBar) = (given.gameEvent, given.currBar);
        // The popup may get new data while an earlier panel shows; both panels would be visible
        // without this.
        _currentPanel?.Hide();
        // A target outside the enum keeps the earlier panel, which is then shown again with the
        // new bar; a list too short gives none.
        _currentPanel = _currBar.target switch
        {
            ESlot.coin or ESlot.coin_pack => fuelBarPanels.ElementAtOrDefault(0),
            var target when Enum.IsDefined(target) => fuelBarPanels.ElementAtOrDefault(1),
            _ => _currentPanel,
        };
        // Init goes first because Show reads the bar that it sets.
        _currentPanel?.Init(_currBar);
        _currentPanel?.Show();
        StartTimer();
        SetVisual();
    }

    public void StartTimer()
    {
        _timerRoutine?.Stop();
        _timerRoutine = StartRoutine(CountDown());
    }

    public void CloseByButton()
    {
        Close();
        _timerRoutine?.Stop();
    }

    private void SetVisual()
    {
        var target = _currBar!.target;
        TargetIcons.WhenReady(this, () => TargetIcons.Show(target, topImage, targetImage));
        if (TitleOf(target) is { } title)
        {
            header.Value = Stage.Texts.Get(Titles + title);
        }

        var account = GameManager.account!;
        // The amount must be above zero because it divides below: progress 30 of 120 fills 0.25
        // and writes "30/120". Without such a section the reward and slider keep what they showed.
        if (_currBar.sections.ElementAtOrDefault(account.mfb_section) is { amount: > 0 } section)
        {
            targetCount.Value = section.amount.ToString(CultureInfo.InvariantCulture);
            SectionReward.Show(section.ureward, sliderRewardImage, sliderRewardAmount, rewardIcons);
            slider.FillAmount = (float)account.mfb_progress / section.amount;
            sliderProgress.Value = string.Create(CultureInfo.InvariantCulture, $"{account.mfb_progress}/{section.amount}");
        }
    }

    /// <summary>
    /// Null leaves the header as it stands.
    /// </summary>
    private static string? TitleOf(ESlot target) => target switch
    {
        ESlot.coin => "Coins",
        ESlot.coin_pack => "CoinsPack",
        ESlot.shield => "Shield",
        ESlot.attack => "Attack",
        ESlot.loot => "Raid",
        ESlot.spin => "Spin",
        _ => null,
    };

    /// <summary>Counts its own ticks from the time left at the opening, so that it closes even when the clock is set back.</summary>
    private IEnumerator<Wait> CountDown()
    {
        var ticks = SecondsLeft();

        // Its manager takes the popup in hand first.
        yield return Wait.EndOfFrame;
        while (GameManager.account is not null)
        {
            // Lowered before the test: 3 seconds at the opening write the text twice and close on
            // the third pass, and 0 or 1 closes on the first.
            if (--ticks <= 0)
            {
                CloseByButton();
                yield break;
            }

            // The text follows the server's time, not the ticks, so the two can differ.
            timer.Value = Stage.Texts.Format("FuelbarEventPopup.TimeLeft", "UI", EventTexts.TimeLeft(SecondsLeft()));
            yield return Wait.RealSeconds(1);
        }
    }

    /// <summary>
    /// An event that is over gives 0, and the upper bound keeps the cast to int from overflowing.
    /// </summary>
    private int SecondsLeft() => (int)Math.Clamp(_event!.end_time - (long)GameManager.account!.getServerTime(), 0, int.MaxValue);
}
