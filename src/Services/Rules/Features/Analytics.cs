using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Marks of analytics events already reported.</summary>
internal sealed class Analytics(Player player) : Feature<Analytics.State>(player, data => data.Analytics)
{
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
    }
}
