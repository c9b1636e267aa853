/*
 * Checks that the services keep what they have answered, by running them as child processes and
 * killing them. The same entry point plays both parts: with "serve" it is the child, which prints
 * its ports and runs until its input ends, and otherwise it is the parent, which goes through four
 * kinds of kill in turn. All kills but those of CarryOn work on one data folder, so its contents
 * build up from round to round. The Witness players outlive the processes and compare, at each
 * login, the counters they remember with those they find.
 */
using System.Diagnostics;
using System.Globalization;
using System.IO.Compression;
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>
/// Kills the services again and again, at any moment of their start, of play and of their end, and counts what players had been
/// told and no longer have. Every fourth time a file of an earlier version is being carried on.
/// </summary>
internal static class Kills
{
    private const string Serve = "serve";
    private const int Players = 4;

    private static readonly string Kept = Path.Combine(AppContext.BaseDirectory, "Kept", "1.db.gz");

    /// <summary>
    /// Raised with Interlocked, because the players run side by side.
    /// </summary>
    private static int _answers;
    private static int _faults;

    public static void Run(string[] args)
    {
        if (args is [Serve, var folder])
        {
            ServeUntilTold(folder).GetAwaiter().GetResult();
            return;
        }

        KillAll(args is [var kills] ? int.Parse(kills, CultureInfo.InvariantCulture) : 100).GetAwaiter().GetResult();
    }

    private static async Task ServeUntilTold(string folder)
    {
        // The log goes to the error stream, which keeps the line with the ports the first on
        // standard output, where the parent reads it.
        await using var services = await ServiceHost.Start(new ServiceHostOptions { DataFolder = folder, Log = Console.Error.WriteLine });
        var at = services.Addresses;
        Console.WriteLine($"{at.PreLoginPort} {at.LoginPort} {at.BasePort} {at.WebPort} {services.Restoration}");
        // Returns on a line and also when the parent closes the input; only then are the services
        // disposed of in an orderly way.
        await Console.In.ReadLineAsync();
    }

    private static async Task KillAll(int kills)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-kills-").FullName;
        var players = Enumerable.Range(0, Players).Select(i => new Witness($"witness-{i}")).ToArray();
        var (opening, playing, closing) = (0, 0, 0);
        try
        {
            for (var kill = 1; kill <= kills; kill++)
            {
                // The remainder picks the kind: 0 carries on an older file, 1 kills during the
                // start, 2 in play, 3 after the input was closed. 100 kills thus make 25 of each.
                if (kill % 4 == 0)
                {
                    await CarryOn(Path.Combine(folder, $"kept-{kill}"));
                    opening++;
                    continue;
                }

                using var services = Start(folder);
                if (kill % 4 == 1)
                {
                    await Task.Delay(Random.Shared.Next(600));
                    opening++;
                }
                else if (await Addresses(services) is { } addresses)
                {
                    using var end = new CancellationTokenSource();
                    var play = players.Select(player => player.Play(addresses, end.Token)).ToArray();
                    await Task.Delay(Random.Shared.Next(1500));
                    // Cancelling stops no player by itself. It marks the errors that follow as
                    // expected, so it must come before the end of the services, or Play would
                    // report them.
                    await end.CancelAsync();
                    if (kill % 4 == 3)
                    {
                        // Asked to end, and killed on the way.
                        services.StandardInput.Close();
                        await Task.Delay(Random.Shared.Next(100));
                        closing++;
                    }
                    else
                    {
                        playing++;
                    }

                    // Must come before the wait below: a player's loop ends only when a request
                    // fails.
                    services.Kill();
                    await Task.WhenAll(play);
                }

                services.Kill();
                // The next process opens the same folder, so this one has to be gone first.
                await services.WaitForExitAsync();
            }

            // The last kill needs a return too, or what was lost by it would go unnoticed.
            using var last = Start(folder);
            var all = await Addresses(last);
            foreach (var player in players)
            {
                using var client = await player.Return(all!);
            }

            last.StandardInput.Close();
            await last.WaitForExitAsync();
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }

        Console.WriteLine($"killed {opening} times while opening, {playing} in play, {closing} while closing; {_answers} answers; {_faults} faults");
    }

    private static Process Start(string folder) => Process.Start(Child.Info(nameof(Kills).ToLowerInvariant(), Serve, folder))!;

    /// <summary>Null when the services did not start. Nothing had to be restored: kills damage no file.</summary>
    private static async Task<ServiceAddresses?> Addresses(Process services)
    {
        if (await services.StandardOutput.ReadLineAsync() is not { } line)
        {
            Report("the services do not start");
            return null;
        }

        // The line holds four ports and then the restoration, as ServeUntilTold writes it; the
        // last word is compared, the rest are parsed in the order pre-login, login, base, web.
        var words = line.Split(' ');
        Expect("restoration", nameof(Restoration.None), words[^1]);
        var ports = words[..^1].Select(port => int.Parse(port, CultureInfo.InvariantCulture)).ToArray();
        return new(ports[0], ports[1], ports[2], ports[3]);
    }

    /// <summary>
    /// Unpacks the kept file into a folder of its own, kills the services 100 to 499 ms after their
    /// start, and starts them again. The second start must find nothing to restore and the player's
    /// coins unchanged.
    /// </summary>
    private static async Task CarryOn(string folder)
    {
        Directory.CreateDirectory(folder);
        await using (var packed = new GZipStream(File.OpenRead(Kept), CompressionMode.Decompress))
        await using (var file = File.Create(Path.Combine(folder, "players.db")))
        {
            await packed.CopyToAsync(file);
        }

        using (var killed = Start(folder))
        {
            await Task.Delay(Random.Shared.Next(100, 500));
            killed.Kill();
            await killed.WaitForExitAsync();
        }

        using var services = Start(folder);
        if (await Addresses(services) is { } addresses)
        {
            using var friend = await PlayerClient.Login(addresses, PlayerClient.Device("friend"));
            Expect("coins of the earlier version", 51_100UL, friend.Properties["coins"]);
        }

        services.StandardInput.Close();
        await services.WaitForExitAsync();
    }

    /// <summary>
    /// Compares boxed values, so the types must agree as well: 51,100 as an int would not equal the
    /// ulong expected.
    /// </summary>
    private static void Expect(string what, object expected, object found)
    {
        if (!expected.Equals(found))
        {
            Report($"{what}: {found}, not {expected}");
        }
    }

    private static void Report(string fault)
    {
        Interlocked.Increment(ref _faults);
        Console.WriteLine(fault);
    }

    /// <summary>Plays, remembers every answer, and looks after each kill whether it still holds.</summary>
    private sealed class Witness(string device)
    {
        private static readonly int Pack = GameDesign.Create(DateTimeOffset.UtcNow).store_offers.First(offer => offer.category_id == OfferCategory.StorePack_spins).id;

        /// <summary>Each counts one kind of request; the last is a purchase, which its shop brings again until it is answered.</summary>
        private static readonly string[] Counters = ["launch_counter", "analytics_spin_counter", "analytics_deposit_counter"];

        /// <summary>
        /// The last count confirmed for each counter, in the order of Counters.
        /// </summary>
        private readonly ulong[] _known = new ulong[Counters.Length];
        /// <summary>
        /// Index of the request under way, or -1. It is set before the request is sent and cleared
        /// after the answer, so a kill in between leaves it standing for Return.
        /// </summary>
        private int _asked = -1;
        /// <summary>
        /// Part of the purchase's receipt. It rises only once the purchase is answered, so a
        /// repeated one carries the same text.
        /// </summary>
        private int _payment;

        public async Task Play(ServiceAddresses addresses, CancellationToken end)
        {
            try
            {
                using var client = await Return(addresses);
                while (true)
                {
                    _asked = Random.Shared.Next(Counters.Length);
                    await Ask(client);
                }
            }
            catch (Exception error)
            {
                // Cut off in the middle, as intended; what is lost shows at the return.
                if (!end.IsCancellationRequested)
                {
                    Report($"{device} can't play: {error.Message}");
                }
            }
        }

        /// <summary>Logs in and compares. What was asked last may have been done without an answer.</summary>
        public async Task<PlayerClient> Return(ServiceAddresses addresses)
        {
            var client = await PlayerClient.Login(addresses, PlayerClient.Device(device));
            for (var i = 0; i < Counters.Length; i++)
            {
                var found = Count(client, i);
                // With 7 known, 7 is right, and 8 too if this very request was cut off; 6 or 9 is
                // reported.
                if (found != _known[i] && (_asked != i || found != _known[i] + 1))
                {
                    Report($"{device}, {Counters[i]}: {found} after {_known[i]}");
                }

                // The purchase count is not taken over, because the open purchase is asked again
                // below and Ask expects one more than known. With 3 known, 4 must come out whether
                // the services had already booked it or not.
                _known[i] = i == 2 ? _known[i] : found;
            }

            if (_asked == 2)
            {
                await Ask(client);
            }

            _asked = -1;
            return client;
        }

        private static ulong Count(PlayerClient client, int counter) => Convert.ToUInt64(client.Properties[Counters[counter]], CultureInfo.InvariantCulture);

        private async Task Ask(PlayerClient client)
        {
            await (_asked switch
            {
                0 => client.Ask("reqIncrementLaunchCounter"),
                1 => client.Ask("reqSpinButton", 1, 0UL, 0UL, 0UL, -1, 0),
                _ => client.Ask("buyStoreOffer", Pack, System.Text.Encoding.UTF8.GetBytes($"{device} {_payment}"), 1, 0, 0),
            });
            var found = Count(client, _asked);
            // Each answer must raise its counter by exactly one; only the spin may also leave it
            // as it was.
            if (found != _known[_asked] + 1 && !(_asked == 1 && found == _known[_asked]))
            {
                Report($"{device}, {Counters[_asked]}: {found} after {_known[_asked]} and one more");
            }

            // Taken over even after a fault, so that one wrong count is not reported again at each
            // later answer.
            _known[_asked] = found;
            _payment += _asked == 2 ? 1 : 0;
            _asked = -1;
            Interlocked.Increment(ref _answers);
        }
    }
}
