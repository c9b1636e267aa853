/*
 * Measures services under many simultaneous players, with the players in a process of their own so
 * that their memory and processor time stay out of the figures. Serve starts the services and
 * launches this same program again with the join arguments, which lead Run to JoinAll. The child
 * prints one line after the logins and one after the spins, then blocks on its input. The parent
 * reads both lines, measures while the players are still connected, and closes that input to let
 * them go.
 */
using System.Diagnostics;
using System.Globalization;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Bench;

/// <summary>
/// Logs many new players in at once, from another process, lets them spin, then rest, and prints the slowest login and what the
/// services hold and do.
/// </summary>
internal static class Players
{
    private const string Join = "join";
    private const int Spins = 20;

    private static readonly TimeSpan Rest = TimeSpan.FromSeconds(10);

    public static void Run(string[] args)
    {
        // The child's form needs four ports after the count, as numbers[3] is read; Serve passes
        // them in the order pre-login, login, base, web.
        if (args is [Join, var count, .. var ports])
        {
            var numbers = ports.Select(port => int.Parse(port, CultureInfo.InvariantCulture)).ToArray();
            JoinAll(int.Parse(count, CultureInfo.InvariantCulture), new(numbers[0], numbers[1], numbers[2], numbers[3])).GetAwaiter().GetResult();
            return;
        }

        Serve(args is [var players] ? players : "500").GetAwaiter().GetResult();
    }

    private static async Task Serve(string players)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        try
        {
            await using var services = await ServiceHost.Start(new ServiceHostOptions { DataFolder = folder, Log = Console.Error.WriteLine });
            // The baseline is taken once the services run but before a player exists, so the
            // difference is what the players cost.
            var (heap, memory) = Memory();
            var at = services.Addresses;
            int[] ports = [at.PreLoginPort, at.LoginPort, at.BasePort, at.WebPort];
            // The first argument must be this command's key in the program's table, "players",
            // which the lowercased class name yields. Both streams are used below, so the start
            // info has to redirect them.
            using var clients = Process.Start(Child.Info(
                [nameof(Players).ToLowerInvariant(), Join, players, .. ports.Select(port => port.ToString(CultureInfo.InvariantCulture))]))!;
            // These reads are also the signal to go on: the second line comes only when the last
            // spin is answered.
            Console.WriteLine(await clients.StandardOutput.ReadLineAsync());
            Console.WriteLine(await clients.StandardOutput.ReadLineAsync());
            var (heapAfter, memoryAfter) = Memory();
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"services: {memory:F0} MB before, {memoryAfter:F0} MB with all of them; objects {heap:F1} MB before, {heapAfter:F1} MB after"));
            // Processor time over elapsed time: 1 s of work in the 10 s of rest prints as 10%.
            // Work on several cores can pass 100%.
            var worked = Environment.CpuUsage.TotalTime;
            await Task.Delay(Rest);
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture, $"with all of them at rest: {(Environment.CpuUsage.TotalTime - worked) / Rest:P1} of a processor"));
            // The end of input is what the child waits for; without it WaitForExitAsync would not
            // return.
            clients.StandardInput.Close();
            await clients.WaitForExitAsync();
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static (double Heap, double Process) Memory()
    {
        const double Megabyte = 1 << 20;
        using var own = Process.GetCurrentProcess();
        // Read before the forced collection below, so that collection does not change the resident
        // figure.
        var all = own.WorkingSet64 / Megabyte;
        return (GC.GetTotalMemory(forceFullCollection: true) / Megabyte, all);
    }

    private static async Task JoinAll(int count, ServiceAddresses addresses)
    {
        // Lets the pool go up to 64 threads at once instead of adding them slowly, which would
        // show up as slow logins.
        ThreadPool.SetMinThreads(64, 64);
        var times = new TimeSpan[count];
        var all = Stopwatch.StartNew();
        var players = await Task.WhenAll(Enumerable.Range(0, count).Select(async i =>
        {
            // Hands control back to the enumeration at once, so one player's synchronous work does
            // not hold up the start of the next.
            await Task.Yield();
            var own = Stopwatch.StartNew();
            var player = await PlayerClient.Login(addresses, PlayerClient.Device($"bench-{i}"));
            await player.Request("reqOnClientEnabled");
            await player.ExpectCall("onReqOnClientEnabled");
            // Each task writes only its own slot, so the array needs no lock.
            times[i] = own.Elapsed;
            return player;
        }));
        // Sorting puts the slowest last, which requires at least one player. Slots no longer
        // belong to their players afterwards, so the spins reset them.
        Array.Sort(times);
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{count} players in {all.Elapsed.TotalSeconds:F2} s; slowest login {times[^1].TotalMilliseconds:F0} ms, median {times[count / 2].TotalMilliseconds:F0} ms"));

        // Without the restart the logins would count towards the spin rate.
        all.Restart();
        await Task.WhenAll(players.Select(async (player, i) =>
        {
            times[i] = TimeSpan.Zero;
            for (var spin = 0; spin < Spins; spin++)
            {
                var own = Stopwatch.StartNew();
                await player.Request("reqSpinButton", 1, 0ul, 0ul, 0ul, -1, 0);

                // What the reels deal comes by different calls; this answer comes after all of them.
                await player.Request("ping");
                await player.ExpectCall("onPing");
                // Keeps the player's slowest answer, not the sum or the last.
                times[i] = own.Elapsed > times[i] ? own.Elapsed : times[i];
            }
        }));
        Array.Sort(times);
        // 500 players make 500 * 20 = 10000 spins; in 20 s that is 500 a second.
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{count * Spins / all.Elapsed.TotalSeconds:F0} spins a second; slowest answer {times[^1].TotalMilliseconds:F0} ms, a player's slowest in the median {times[count / 2].TotalMilliseconds:F0} ms"));

        // They stay until the services have been measured.
        await Console.In.ReadToEndAsync();
        foreach (var player in players)
        {
            player.Dispose();
        }
    }
}
