using System.Globalization;

namespace Velmora.Game;

/// <summary>What stands on the bar: progress, the symbol it asks for, and what the section holds.</summary>
public sealed partial class FuelBar
{
    private const float FillSeconds = 0.35f;

    /// <summary>Shows the present bar, or first what is still to be handed over.</summary>
    private void UpdateData()
    {
        var state = currState;
        if (state == FuelBarStates.Event)
        {
            Messages.Send(MsgName.SHOW_FUELBAR_ICON);
        }

        var isPaying = _receivedReward.TryPeek(out var reward);
        if (isPaying)
        {
            currBar = BarOf(reward!) ?? currBar;
        }

        if (state == FuelBarStates.NAN || currBar is null)
        {
            Hide();
            if (isPaying)
            {
                AskForPopup();
            }

            return;
        }

        lastSectionFlag.Alpha = state == FuelBarStates.LastRegSection ? 1 : 0;
        if (!isPaying)
        {
            SetFuelBarDatas();
            ReportFirstStart(state);
            return;
        }

        group.Alpha = 1;
        ShowSection(currBar.sections.ElementAtOrDefault(reward!.elements[0].id2));
        slider.FillAmount = 0;
        SetSliderToFullValue(ShowRewardAnimation);
    }

    private void SetFuelBarDatas()
    {
        if (lastState != FuelBarStates.Event)
        {
            // The event may go on, but its bar is full.
            eventButton?.Hide();
        }

        if (currBar is null)
        {
            Hide();
            return;
        }

        group.Alpha = 1;
        _sliderIsFull = false;
        ShowSection(currBar.sections.ElementAtOrDefault(Account.mfb_section));
        StopRising();
        slider.FillAmount = ShowProgress();
    }

    private void ShowSection(MainFuelBarSection? section)
    {
        _section = section;
        _shownBar = currBar;
        _waitForIcon?.Stop();
        _waitForIcon = TargetIcons.WhenReady(this, () => TargetIcons.Show(currBar?.target ?? ESlot.nothing, icon));
        if (section is not null)
        {
            SectionReward.Show(section.ureward, rewardIcon, rewardAmount, rewardIcons);
        }
    }

    /// <summary>Writes how much of the section is full.</summary>
    /// <returns>The same as a part of 1.</returns>
    private float ShowProgress()
    {
        if (_section is not { amount: > 0 } section)
        {
            return 0;
        }

        WriteProgress(Account.mfb_progress, section.amount);
        return (float)Account.mfb_progress / section.amount;
    }

    private void WriteProgress(int units, int amount) =>
        progress.Value = string.Create(CultureInfo.InvariantCulture, $"{units}/{amount}");

    /// <summary>The symbols have arrived: the bar rises to what they have added.</summary>
    private void SetSliderValue()
    {
        if (currBar is null)
        {
            Hide();
            Rest();
            return;
        }

        _section = currBar.sections.ElementAtOrDefault(Account.mfb_section);
        StopRising();
        Tween.Fill(slider, ShowProgress(), FillSeconds).Ease(Ease.Linear).OnComplete(Rest);
        _isRising = true;
    }

    /// <summary>The server's news may come while the bar rises: the machine must not wait for the end of it then.</summary>
    private void StopRising()
    {
        Tween.Kill(slider);
        if (_isRising)
        {
            LetSpin();
        }
    }

    private void SetSliderToFullValue(Action onComplete)
    {
        if (_section is { } section)
        {
            WriteProgress(section.amount, section.amount);
        }

        StopRising();
        Tween.Fill(slider, 1, FillSeconds).Ease(Ease.Linear).OnComplete(onComplete);
    }

    private void ReportFirstStart(FuelBarStates state)
    {
        if (Core.Instance.localStorage?.user is { startFuelbarAnalyticsSent: false } user && Account.mfb_progress == 0 && _section is { } section)
        {
            user.startFuelbarAnalyticsSent = true;
            Report(state, FuelBarCheckpoint.Begun, section);
        }
    }

    private void Report(FuelBarStates state, FuelBarCheckpoint checkpoint, MainFuelBarSection section)
    {
        if (state != FuelBarStates.NAN && currBar is { } bar)
        {
            Account.analyticsFuelBar(state == FuelBarStates.Event ? FuelBarKind.Event : FuelBarKind.Regular, checkpoint, bar.target.ToString(), section.amount);
        }
    }
}
