/*
 * Runs two accounts against real services on a stepped clock and reports how many gifts and
 * statues reach one of them in the given number of days. Feed makes them friends, then moves the
 * clock hour by hour and calls Give once in each direction. Give sends first, then fetches and
 * opens what has come, counting into a dictionary that both directions share. The services keep
 * their data in a temporary folder, which goes away even when a step throws.
 */
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>Two accounts that do nothing but feed each other, every hour, with all that they have.</summary>
internal static class Pair
{
    public static async Task<string> Feed(int days)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-pair-").FullName;
        try
        {
            var clock = new SteppedClock();
            var settings = GameDesign.Create(clock.Now);
            await using var services = await ServiceHost.Start(new ServiceHostOptions { DataFolder = folder, Clock = clock, Seed = 5, DebugMask = 1 });
            using var one = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));
            using var two = await PlayerClient.Login(services.Addresses, PlayerClient.Device("two"));
            await one.Ask("friendInviteAccept", Id(two));
            await two.Ask("friendInviteAccept", Id(one));
            await one.Ask("cheatsLevelUp");
            await two.Ask("cheatsLevelUp");
            // Both directions add to these counts, so the report halves them to speak of one
            // account: 14 gifts in all are 7 for each.
            var got = new Dictionary<EEventType, int>();
            for (var hour = 0; hour < days * 24; hour++)
            {
                clock.Pass(TimeSpan.FromHours(1));
                await Give(one, two, got);
                await Give(two, one, got);
            }

            return $"two accounts that feed each other get, each in {days} days: {got.GetValueOrDefault(EEventType.gift) / 2} capsules"
                + $" (the limit is {days * 86400 / settings.fl_send_gift_time_delay}), {got.GetValueOrDefault(EEventType.gift_statues) / 2} statues (the limit is {days * settings.fl_send_card_amount_per_time})";
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static ulong Id(PlayerClient player) => (ulong)player.Properties["dbid"];

    /// <summary>Counts what arrives, and opens it.</summary>
    private static async Task Give(PlayerClient from, PlayerClient to, Dictionary<EEventType, int> got)
    {
        await from.Ask("reqSendGift", Id(to));
        for (var statue = 0; statue < 10; statue++)
        {
            // Whether a statue is granted is not looked at here; only letters that arrive are
            // counted.
            await from.Ask("reqSendGiftStatues", Id(to), 1, 0, statue);
        }

        foreach (var (_, args) in (await to.Ask("reqServerTime")).Where(call => call.Name == "addEvent"))
        {
            var letter = (Dictionary<string, object>)args[0];
            var type = (EEventType)Convert.ToInt32(letter["event_type"]);
            // Only letters from the partner count, though others are opened too. The cast unboxes,
            // so the value must be exactly a ulong, while Convert above takes other number types.
            got[type] = got.GetValueOrDefault(type) + ((ulong)letter["user_dbid"] == Id(from) ? 1 : 0);
            await to.Ask("reqUseEvent", (ulong)letter["event_id"], (byte)1);
        }
    }
}
