using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>0 while the player fills the regular bar, else the id of the event whose bar it is.</summary>
    private PlayerData.BarData CurrentBar => _data.Bar == 0 ? _data.RegularBar : _data.EventBar;

    private MainFuelBar? BarRow => _data.Bar == 0
        ? Settings.main_fuel_bars.Find(bar => bar.id == Settings.current_main_fuel_bar)
        : Settings.main_fuel_bars.Find(bar => bar.event_key == Settings.events.Find(entry => entry.id == _data.Bar)?.event_key);

    private void ChooseBar(int eventId)
    {
        var running = ActiveEvent(GameEventType.FuelBar);
        var bar = running is not null && running.id == eventId && ShownLevel >= Settings.level_event_main_fuel_bar ? eventId : 0;
        if (bar != 0 && _data.EventBar.Event != bar)
        {
            _data.EventBar = new PlayerData.BarData { Event = bar };
        }

        _data.Bar = bar;
        PushBar();
    }

    private void PushBar()
    {
        Push("mfb_cur");
        Push("mfb_section");
        Push("mfb_progress");
        Call("setMFB", _data.Bar, CurrentBar.Section, CurrentBar.Progress, 1);
    }

    /// <summary>Rewards of filled sections go out before the spin's result: the bar keeps them until the win is paid.</summary>
    private void FillBar(ESlot kind, int units)
    {
        if (units <= 0 || ShownLevel < Settings.level_main_fuel_bar)
        {
            return;
        }

        if (_data.Bar != 0 && ActiveEvent(GameEventType.FuelBar)?.id != _data.Bar)
        {
            _data.Bar = 0;
        }

        if (BarRow is not { sections.Count: > 0 } row || row.target != kind)
        {
            return;
        }

        var bar = CurrentBar;
        Call("setMFBpart", Math.Min(units, short.MaxValue));
        bar.Progress += units;
        while (bar.Progress >= row.sections[bar.Section].amount)
        {
            bar.Progress -= row.sections[bar.Section].amount;
            var reward = Collect(SettingRewardType.fuel_bar, row.sections[bar.Section].ureward);
            if (reward.Elements.Count > 0)
            {
                reward.Elements[0] = reward.Elements[0] with { Id1 = _data.Bar == 0 ? 0 : 1, Id2 = bar.Section };
            }

            Draw(reward);
            Advance(QuestType.daily_quest_type_fuel_bar_rewards);
            bar.Section++;
            if (bar.Section == row.sections.Count)
            {
                bar.Section = 0;
                Give(SettingRewardType.fuel_bar_end, Settings.chests.Find(chest => chest.type == ChestType.rare));
            }
        }

        PushBar();
    }
}
