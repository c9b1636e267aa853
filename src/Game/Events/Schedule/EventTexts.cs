using System.Globalization;

namespace Velmora.Game;

/// <summary>Times and amounts as live events write them.</summary>
public static class EventTexts
{
    /// <summary>12:05, or 26:12:05 with hours.</summary>
    public static string TimeLeft(int seconds) => UISpinsController.Convert_Seconds_To_HoursMinutesSeconds(seconds);

    /// <summary>As <see cref="TimeLeft"/>; from a day on 01:02:12:05.</summary>
    public static string TimeLeftInDays(int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        return time.Days > 0
            ? string.Create(CultureInfo.InvariantCulture, $"{time.Days:00}:{time.Hours:00}:{time.Minutes:00}:{time.Seconds:00}")
            : TimeLeft(seconds);
    }

    /// <summary>999, 1.5K, 2.25M: as many digits as the amount has, up to seven.</summary>
    public static string Amount(ulong amount) => amount switch
    {
        < 1000 => amount.ToString(CultureInfo.CurrentCulture),
        < 1_000_000 => (amount / 1000f).ToString("G7", CultureInfo.CurrentCulture) + "K",
        _ => (amount / 1_000_000f).ToString("G7", CultureInfo.CurrentCulture) + "M",
    };
}
