namespace Velmora.Game;

/// <summary>What analytics can be told.</summary>
public static class AnalyticsEvents
{
    public static readonly AnalyticsEvent<bool> Cheater = new();
    public static readonly AnalyticsEvent<PurchaseReport> EventsPurchase = new();
    public static readonly AnalyticsEvent<bool> SoundOn = new();
    public static readonly AnalyticsEvent<bool> SFXOn = new();
    public static readonly AnalyticsEvent<ulong> CoinsBalance = new();
    public static readonly AnalyticsEvent<uint> SpinsBalance = new();
    public static readonly AnalyticsEvent<ushort> LowPotionBalance = new();
    public static readonly AnalyticsEvent<ushort> MediumPotionBalance = new();
    public static readonly AnalyticsEvent<ushort> HighPotionBalance = new();
    public static readonly AnalyticsEvent<short> LevelUp = new();

    /// <summary>The world left.</summary>
    public static readonly AnalyticsEvent<int> CompleteWorld = new();

    public static readonly AnalyticsEvent<Account.FBConnectTrigger> FacebookLoginStart = new();

    /// <summary>The error, 1 when the player gave up, and what asked for the login.</summary>
    public static readonly AnalyticsEvent<string, int, Account.FBConnectTrigger> FacebookLoginFail = new();

    public static readonly AnalyticsEvent FacebookAutoConnect = new();
    public static readonly AnalyticsEvent NotificationGet = new();
    public static readonly AnalyticsEvent NotificationOpen = new();
}
