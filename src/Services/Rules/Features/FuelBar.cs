using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The bar above the reels that fills with one kind of symbol: the regular one, or an event's.</summary>
internal sealed class FuelBar(Player player) : Feature<FuelBar.State>(player, data => data.FuelBar)
{
    private const int EndDelay = 5;

    public static AccountPart Part { get; } = new AccountPart<FuelBar>(player => player.FuelBar)
    {
        Properties =
        {
            ["mfb_cur"] = bar => bar.Data.Current,
            ["mfb_section"] = bar => bar.CurrentBar.Section,
            ["mfb_progress"] = bar => bar.CurrentBar.Progress,
        },
        Requests =
        {
            { "reqMFBCheck", (FuelBar bar, int eventId) => bar.Choose(eventId) },
        },
        DebugRequests =
        {
            { "cheatsResetFuelBar", bar => bar.Reset() },
        },
    };

    private Bar CurrentBar => Data.Current == 0 ? Data.Regular : BarOf(Data.Current);

    private MainFuelBar? Row => Data.Current == 0
        ? Settings.main_fuel_bars.Find(bar => bar.id == Settings.current_main_fuel_bar)
        : Settings.main_fuel_bars.Find(bar => bar.event_key == Settings.events.Find(entry => entry.id == Data.Current)?.event_key);

    private GameEvent? ActiveBarEvent => ShownLevel >= Settings.level_event_main_fuel_bar ? Game.ActiveEvent(GameEventType.FuelBar) : null;

    public override void KeepTime()
    {
        Watch();
        PayDue();
    }

    public override void ForgetTheFuture() => Data.EndAt = Math.Min(Data.EndAt, Now + Player.LongestStart);

    /// <summary>Takes the player to an event's bar when it begins, and back to the regular one when it ends.</summary>
    private void Watch()
    {
        var running = ActiveBarEvent?.id ?? 0;
        if (running == Data.LastEvent)
        {
            return;
        }

        Data.LastEvent = running;
        Choose(running);
    }

    /// <summary>Any answer but -1 is right: for that one the client would ask again at once, for ever.</summary>
    private void Choose(int eventId)
    {
        var bar = eventId != 0 && ActiveBarEvent?.id == eventId ? eventId : 0;
        Data.Current = bar != 0 && BarOf(bar).IsDone ? 0 : bar;
        PushState(isRedrawn: true);
    }

    private Bar BarOf(int eventId)
    {
        var bar = Data.EventBars.Find(known => known.Event == eventId);
        if (bar is null)
        {
            bar = new Bar { Event = eventId };
            Data.EventBars.Add(bar);
            Events.Trim(Data.EventBars);
        }

        return bar;
    }

    private void PushState(bool isRedrawn)
    {
        Push("mfb_cur");
        Push("mfb_section");
        Push("mfb_progress");
        Call("setMFB", Data.Current, CurrentBar.Section, CurrentBar.Progress, isRedrawn ? 1 : 0);
    }

    /// <summary>The reward of a filled section goes out before the spin's result: the bar keeps it until the win is paid.</summary>
    public void Fill(ESlot kind, int units)
    {
        if (units <= 0 || ShownLevel < Settings.level_main_fuel_bar || Row is not { sections.Count: > 0 } row || row.target != kind)
        {
            return;
        }

        var bar = CurrentBar;
        bar.Section = Math.Min(bar.Section, row.sections.Count - 1);
        Call("setMFBpart", Math.Min(units, short.MaxValue));
        bar.Progress += units;
        Player.Analytics.Move(AnalyticsProductType.Fuelbar, units, AnalyticsTrigger.Fuelbar, 0, AnalyticsTriggerSource.Spin);

        // A high bet may fill several at once.
        List<Reward> rewards = [];
        while (rewards.Count < row.sections.Count && bar.Progress >= row.sections[bar.Section].amount)
        {
            var section = row.sections[bar.Section];
            var reward = Player.Rewards.Collect(SettingRewardType.fuel_bar, section.ureward);
            if (reward.Elements.Count > 0)
            {
                reward.Elements[0] = reward.Elements[0] with { Id1 = Data.Current == 0 ? 0 : 1, Id2 = bar.Section };
            }

            rewards.Add(reward);
            bar.Progress -= section.amount;
            FinishSection(row, bar);
        }

        PushState(isRedrawn: false);
        foreach (var reward in rewards)
        {
            Player.Rewards.Draw(reward);
            Player.Quests.Advance(QuestType.daily_quest_type_fuel_bar_rewards);
        }
    }

    private void FinishSection(MainFuelBar row, Bar bar)
    {
        bar.Section++;
        if (bar.Section == row.sections.Count)
        {
            bar.Section = 0;
            Data.EndAt = Now + EndDelay;
            if (Data.Current != 0)
            {
                // An event's bar is filled once; then the regular one goes on.
                (bar.IsDone, bar.Progress, Data.Current) = (true, 0, 0);
            }
        }
    }

    /// <summary>The reels stand still while this reward shows, so it waits for a pause in the play.</summary>
    public void DelayEnd(int seconds = EndDelay)
    {
        if (Data.EndAt > 0)
        {
            Data.EndAt = Now + seconds;
        }
    }

    private void PayDue()
    {
        if (Data.EndAt > 0 && Now >= Data.EndAt && Player.Strikes.Open is null)
        {
            Data.EndAt = 0;
            Player.Rewards.Give(SettingRewardType.fuel_bar_end, Settings.chests.Find(chest => chest.type == ChestType.rare));
        }
    }

    private void Reset()
    {
        Data.Regular = new();
        Data.EventBars.Clear();
        Data.LastEvent = 0;
        Watch();
        PushState(isRedrawn: true);
    }

    public sealed class State
    {
        /// <summary>0 while the player fills the regular bar, else the event whose bar it is.</summary>
        public int Current { get; set; }

        /// <summary>The last event for whose bar the player was taken off the regular one.</summary>
        public int LastEvent { get; set; }

        /// <summary>When the reward for a whole bar is due; 0 while there is none.</summary>
        public long EndAt { get; set; }

        public Bar Regular { get; set; } = new();

        /// <summary>The bars of the last events: whoever turns to the regular one and back goes on where he was.</summary>
        public List<Bar> EventBars { get; set; } = [];
    }

    public sealed class Bar
    {
        /// <summary>The event the bar was begun in.</summary>
        public int Event { get; set; }

        public int Section { get; set; }
        public int Progress { get; set; }

        /// <summary>An event's bar can be filled once.</summary>
        public bool IsDone { get; set; }
    }
}
