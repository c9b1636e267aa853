using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// Has the client report what only the rules know the moment of, and keeps the marks of milestones already reported.
/// </summary>
internal sealed class Analytics(Player player) : Feature<Analytics.State>(player, data => data.Analytics)
{
    /// <summary>Of one who never comes back.</summary>
    private const int MostUntold = 100;

    public static AccountPart Part { get; } = new AccountPart<Analytics>(player => player.Analytics)
    {
        Properties =
        {
            ["analytics_apps_flyer_events"] = analytics => analytics.Data.AppsFlyer,
            ["analytics_fb_events"] = analytics => analytics.Data.Facebook,
            ["analytics_dev2dev"] = analytics => analytics.Data.Dev2Dev,
        },
        Requests =
        {
            { "reqAnalyticsAppsFlyerAddEvent", (Analytics analytics, ulong marks) => analytics.MarkAppsFlyer(marks) },
            { "reqAnalyticsFbAddEvent", (Analytics analytics, ulong marks) => analytics.MarkFacebook(marks) },
            { "reqAnalyticsDev2DevAddEvent", (Analytics analytics, ulong marks) => analytics.MarkDev2Dev(marks) },
        },
    };

    /// <summary>The client can report now: its group in the experiments, once in a player's life, and what happened while he was away.</summary>
    public void StartSession()
    {
        if (!Data.IsGroupTold)
        {
            Data.IsGroupTold = true;
            Call("analyticsABGroup", Player.Group);
        }

        Data.Untold.ForEach(movement => Call("analyticsEventsProductMovement", movement));
        Data.Untold.Clear();
    }

    /// <summary>Goods that came without a popup, which would report them otherwise.</summary>
    public void Tell(Reward reward) => Call("analyticsReward", reward.ToRecord());

    /// <summary>A purchase with money.</summary>
    /// <param name="count">With this one.</param>
    public void CountDeposit(int count)
    {
        if (count == 1)
        {
            Call("analiticsFirstDepositor");
            if (Now - Player.Profile.Registered < 3 * 86400)
            {
                Call("analiticsThreeDaysDepositor");
            }
        }
        else if (count == 2)
        {
            Call("analiticsSeconDepositor");
        }
    }

    /// <summary>A card of the daily bonus was picked.</summary>
    public void CountBonus(int card, bool isFree, long day)
    {
        if (Data.BonusDay != day)
        {
            (Data.BonusDay, Data.FreeToday, Data.PaidToday) = (day, 0, 0);
        }

        _ = isFree ? (++Data.FreeToday, ++Data.FreePicks) : (++Data.PaidToday, ++Data.PaidPicks);
        Call(
            "analyticsDailyBonus", card, isFree ? 0 : 1, Player.Village.World, Player.Store.Deposits == 1 ? 1 : 0,
            Data.FreeToday, Data.PaidToday, Data.FreePicks, Data.PaidPicks);
    }

    /// <summary>
    /// Something came to the player, or went, with a negative amount. While he is away it waits for his next session. Coins and
    /// spins are reported with the news of them, so this is for those that came while nobody could hear it.
    /// </summary>
    /// <param name="about">The bet, the helper or the place, as the trigger says.</param>
    public void Move(AnalyticsProductType product, long amount, AnalyticsTrigger trigger, int about, AnalyticsTriggerSource source, int potion = 0)
    {
        long[] movement = [amount < 0 ? 0 : 1, (long)trigger, (long)source, about, (long)product, Math.Abs(amount), potion, 0, 0];
        if (Player.IsOnline)
        {
            Call("analyticsEventsProductMovement", movement);
        }
        else if (Data.Untold.Count < MostUntold)
        {
            Data.Untold.Add(movement);
        }
    }

    private void MarkAppsFlyer(ulong marks)
    {
        Data.AppsFlyer |= marks;
        Push("analytics_apps_flyer_events");
    }

    private void MarkFacebook(ulong marks)
    {
        Data.Facebook |= marks;
        Push("analytics_fb_events");
    }

    private void MarkDev2Dev(ulong marks)
    {
        Data.Dev2Dev |= marks;
        Push("analytics_dev2dev");
    }

    public sealed class State
    {
        public ulong AppsFlyer { get; set; }
        public ulong Facebook { get; set; }
        public ulong Dev2Dev { get; set; }

        /// <summary>The day of the daily bonuses counted next.</summary>
        public long BonusDay { get; set; }

        public int FreeToday { get; set; }
        public int PaidToday { get; set; }
        public int FreePicks { get; set; }
        public int PaidPicks { get; set; }
        public bool IsGroupTold { get; set; }

        /// <summary>Movements since the last session.</summary>
        public List<long[]> Untold { get; set; } = [];
    }
}
