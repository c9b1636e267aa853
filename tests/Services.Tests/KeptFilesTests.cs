/*
 * Puts a packed player database in the place of the fixture's own, starts the services on it twice
 * with the real rules, and then logs in as three of its players. What they own is compared with
 * fixed numbers, so the numbers and the packed file belong together. The replacement is handed to
 * the first Restart, and the logins come only after the second. The two helpers at the end turn
 * untyped properties into plain integers for the comparisons.
 */
using System.Collections;
using System.IO.Compression;
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>
/// Files of players as earlier versions left them, in "Kept". When a version changes the form of the file or of the players in it,
/// one that the version before has written joins them.
/// </summary>
public class KeptFilesTests
{
    /// <summary>
    /// The clock is set to this moment before the file is read, and the pack of spins is looked up
    /// in the design for the same moment, so both sides talk about the same offers.
    /// </summary>
    private static readonly DateTimeOffset Kept = new(2030, 5, 4, 17, 50, 0, TimeSpan.Zero);

    [Theory]
    [InlineData("1")]
    public async Task Players_of_an_earlier_version_have_what_was_theirs(string file)
    {
        await using var services = await Fixture.Start();
        await services.Restart(
            () =>
            {
                // Advance takes a span, so the distance from the present time is passed and the
                // clock lands on Kept wherever it stood.
                services.Clock.Advance(Kept - services.Clock.GetUtcNow());
                // This copy would stem from the fixture's own first start and not from the
                // unpacked file. Delete does nothing if there is none.
                File.Delete(services.FilePath("players.db.copy"));
                return Unpack(file, services.FilePath("players.db"));
            },
            WithRules);
        // The second start reads what the first one left, so the checks below also cover the state
        // after it was carried over and stored.
        await services.Restart(WithRules);

        // A registered account, eight villages on; the last is finished, and its reward is still to come.
        using (var mira = await PlayerClient.Login(services.Addresses, """
            {"command":"login","client_type":"0","new_type":"qx",
            "new":{"id":"1","token":"ac6b95d154f3c75cb5825990be58221753a7aa20667629ad","reg":false},"old_type":"","old":{},"device_id":"d"}
            """))
        {
            Assert.Equal(("Mira", 900_204UL, 50U, 228), (mira.Properties["name"], mira.Properties["coins"], mira.Properties["spins"], Number(mira, "stars")));
            // 349,525 is 0x55555: five hexadecimal digits, one to a building, all at 5.
            Assert.Equal((7, 7, 349_525, 3), (Number(mira, "level"), Number(mira, "current_location_id"), Number(mira, "buildings"), Number(mira, "shields")));
            Assert.Equal([2, 0, 0], Numbers(mira, "helper_foods"));
            Assert.Equal([1, 1, 0, 0], Numbers(mira, "helpers", "status"));
            Assert.Equal([10, 11, 12, 13, 14, 362], Numbers(mira, "fl", "user_dbid"));
            var packs = (await mira.Ask("reqOnClientEnabled")).Where(call => call.Name == "addColletionItem").Select(call => (IDictionary)call.Arguments[0]);
            // Only the total of statues in a pack is compared, in the order of the calls.
            Assert.Equal([9, 4, 4, 1, 0, 0], packs.Select(pack => ((IEnumerable)pack["statues"]!).Cast<object>().Sum(Convert.ToInt32)));

            // What a payment brought, it brings once.
            var pack = GameDesign.Create(Kept).store_offers.First(offer => offer.category_id == OfferCategory.StorePack_spins);
            await mira.Ask("buyStoreOffer", pack.id, "TRIAL.3"u8.ToArray(), 1, 0, 0);
            // The spins are still the 50 seen at login, so this payment gave nothing a second
            // time.
            Assert.Equal((50U, 2), (mira.Properties["spins"], Number(mira, "analytics_deposit_counter")));
        }

        using (var friend = await PlayerClient.Login(services.Addresses, PlayerClient.Device("friend")))
        {
            Assert.Equal(("Юля", 51_100UL, 139_827), (friend.Properties["name"], friend.Properties["coins"], Number(friend, "buildings")));
            // Entries from senders up to 360 are left out of the comparison; only the one from 361
            // has to be there.
            Assert.Equal([361], Numbers(friend, "el", "user_dbid").Where(sender => sender > 360));
        }

        // Left in the middle of an attack, which is settled for him.
        using var newcomer = await PlayerClient.Login(services.Addresses, PlayerClient.Device("newcomer"));
        Assert.Equal((363UL, 52U), (newcomer.Properties["dbid"], newcomer.Properties["spins"]));
        Assert.True((ulong)newcomer.Properties["coins"] > 27_400);
        // Checked last, so that the log covers both restarts and all three logins.
        Assert.DoesNotContain(services.Log, line => line.Contains("failed") || line.Contains("can't be read"));

        static ServiceHostOptions WithRules(ServiceHostOptions options) => options with
        {
            Settings = day => GameDesign.Create(day).ToJson(),
            Game = setup => new GameRules(setup),
            States = new PlayerStates(),
        };
    }

    /// <summary>
    /// Create empties a file that is already at the path. Both streams are closed before the task
    /// ends, so a caller who awaits it finds the database complete.
    /// </summary>
    private static async Task Unpack(string file, string path)
    {
        await using var packed = new GZipStream(File.OpenRead(Path.Combine(AppContext.BaseDirectory, "Kept", file + ".db.gz")), CompressionMode.Decompress);
        await using var unpacked = File.Create(path);
        await packed.CopyToAsync(unpacked);
    }

    /// <summary>
    /// Convert takes any of the integer types a property may have, so the checks needn't name it; a
    /// value beyond int throws.
    /// </summary>
    private static int Number(PlayerClient player, string property) => Convert.ToInt32(player.Properties[property]);

    /// <summary>
    /// Without a field the items themselves are the numbers; with one, each item is a record and
    /// the field is read from it, as "status" from "helpers".
    /// </summary>
    private static IEnumerable<int> Numbers(PlayerClient player, string list, string? field = null) =>
        ((IEnumerable)player.Properties[list]).Cast<object>().Select(item => Convert.ToInt32(field is null ? item : ((IDictionary)item)[field]));
}
