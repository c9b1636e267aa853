using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private const int BarEndDelay = 5;

    private PlayerData.BarData CurrentBar => _data.Bar == 0 ? _data.RegularBar : BarOf(_data.Bar);

    private MainFuelBar? BarRow => _data.Bar == 0
        ? Settings.main_fuel_bars.Find(bar => bar.id == Settings.current_main_fuel_bar)
        : Settings.main_fuel_bars.Find(bar => bar.event_key == Settings.events.Find(entry => entry.id == _data.Bar)?.event_key);

    private GameEvent? BarEvent => ShownLevel >= Settings.level_event_main_fuel_bar ? ActiveEvent(GameEventType.FuelBar) : null;

    /// <summary>Takes the player to an event's bar when it begins, and back to the regular one when it ends.</summary>
    private void WatchBar()
    {
        var running = BarEvent?.id ?? 0;
        if (running == _data.LastBarEvent)
        {
            return;
        }

        _data.LastBarEvent = running;
        ChooseBar(running);
    }

    /// <summary>Any answer but -1 is right: for that one the client would ask again at once, for ever.</summary>
    private void ChooseBar(int eventId)
    {
        var bar = eventId != 0 && BarEvent?.id == eventId ? eventId : 0;
        _data.Bar = bar != 0 && BarOf(bar).IsDone ? 0 : bar;
        PushBar(isRedrawn: true);
    }

    private PlayerData.BarData BarOf(int eventId)
    {
        var bar = _data.EventBars.Find(known => known.Event == eventId);
        if (bar is null)
        {
            bar = new PlayerData.BarData { Event = eventId };
            _data.EventBars.Add(bar);
            Trim(_data.EventBars);
        }

        return bar;
    }

    private void PushBar(bool isRedrawn)
    {
        Push("mfb_cur");
        Push("mfb_section");
        Push("mfb_progress");
        Call("setMFB", _data.Bar, CurrentBar.Section, CurrentBar.Progress, isRedrawn ? 1 : 0);
    }

    /// <summary>The reward of a filled section goes out before the spin's result: the bar keeps it until the win is paid.</summary>
    private void FillBar(ESlot kind, int units)
    {
        if (units <= 0 || ShownLevel < Settings.level_main_fuel_bar || BarRow is not { sections.Count: > 0 } row || row.target != kind)
        {
            return;
        }

        var bar = CurrentBar;
        bar.Section = Math.Min(bar.Section, row.sections.Count - 1);
        Call("setMFBpart", Math.Min(units, short.MaxValue));
        bar.Progress += units;
        var section = row.sections[bar.Section];
        if (bar.Progress >= section.amount)
        {
            var reward = Collect(SettingRewardType.fuel_bar, section.ureward);
            if (reward.Elements.Count > 0)
            {
                reward.Elements[0] = reward.Elements[0] with { Id1 = _data.Bar == 0 ? 0 : 1, Id2 = bar.Section };
            }

            FinishSection(row, bar, bar.Progress - section.amount);
            PushBar(isRedrawn: false);
            Draw(reward);
            Advance(QuestType.daily_quest_type_fuel_bar_rewards);
            return;
        }

        PushBar(isRedrawn: false);
    }

    /// <summary>One section a spin: what is over fills the next, but for its last unit.</summary>
    private void FinishSection(MainFuelBar row, PlayerData.BarData bar, int rest)
    {
        bar.Section++;
        if (bar.Section == row.sections.Count)
        {
            bar.Section = 0;
            _data.BarEndAt = Now + BarEndDelay;
            if (_data.Bar != 0)
            {
                // An event's bar is filled once; then the regular one goes on.
                (bar.IsDone, bar.Progress, _data.Bar) = (true, 0, 0);
                return;
            }
        }

        bar.Progress = Math.Min(rest, row.sections[bar.Section].amount - 1);
    }

    /// <summary>The reels stand still while this reward shows, so it waits for a pause in the play.</summary>
    private void DelayBarEnd(int seconds)
    {
        if (_data.BarEndAt > 0)
        {
            _data.BarEndAt = Now + seconds;
        }
    }

    private void PayDueBarEnd()
    {
        if (_data.BarEndAt > 0 && Now >= _data.BarEndAt && _data.Strike is null)
        {
            _data.BarEndAt = 0;
            Give(SettingRewardType.fuel_bar_end, Settings.chests.Find(chest => chest.type == ChestType.rare));
        }
    }
}
