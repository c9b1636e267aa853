using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Velmora.Engine;
using Velmora.Game.Net;
using Velmora.GameData;
using Velmora.Services;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Somebody at the slot machine of a driven game.</summary>
public sealed class SlotPlayer : IDisposable
{
    /// <param name="services">Changes how the services start.</param>
    /// <param name="withStartPopups">From the second start on.</param>
    /// <param name="withNews">What opens between spins without being called.</param>
    public SlotPlayer(Func<ServiceHostOptions, ServiceHostOptions>? services = null, bool withStartPopups = false, bool withNews = false)
    {
        Game = GameDriver.Start(new DriverOptions
        {
            WithStartPopups = withStartPopups,
            WithNews = withNews,
            Services = options => services?.Invoke(options with { DebugMask = 0x2403 }) ?? options with { DebugMask = 0x2403 },
        });
        WaitForMachine();

        // As where the game is sold: elsewhere nobody is asked for a rating.
        Game.Core.gs.updatePlayMarketURL = "https://example.org/velmora";
    }

    public GameDriver Game { get; }

    /// <summary>Somebody whose reels deal nothing else.</summary>
    public static SlotPlayer Dealt(ESlot kind) => new(options => options with
    {
        Settings = day =>
        {
            var settings = GameDesign.Create(day);
            settings.slots_balances_array.RemoveAll(outcome => outcome.testData[0].kind != kind);
            return settings.ToJson();
        },
    });

    public Account Account => GameManager.account!;

    public SlotsWindow Window => Game.Stage.Root.GetInChildren<SlotsWindow>()!;

    public SlotMachine Machine => Window.slotMachine;

    public GameManager Session => Window.gameManager!;

    /// <summary>A press would spin now.</summary>
    public bool IsFree => GameManager.account is not null && Game.IsShown("SpinButton")
        && Machine.ReadyToSpin() && !Session.IsBlockInput && !Session.windowsManager!.CheckMoveNow()
        && Session.windowsManager.transitionAnimation is not { IsPlaying: true };

    /// <summary>What leads back to the machine from a reward or another player's village; null when there is nothing to tap.</summary>
    private string? NextTap =>
        Game.IsShown("RateTheGamePopup") ? "RateTheGamePopup/NoThanks"
        : Game.IsShown("FriendRequestPopup") ? "FriendRequestPopup/Later"
        : Game.IsShown("SlotFuelBarRewardPopup/Tap") ? "SlotFuelBarRewardPopup"
        : Game.IsShown("RewardPopup/Tap") ? "Capsule"
        : Game.IsShown("RewardPopup/Complete") ? "Complete"
        : Game.IsShown("AttackRewardPopup") ? "AttackRewardPopup/Next"
        : Game.IsShown("AttackRewardBlockPopup") ? "AttackRewardBlockPopup/Next"
        : Game.IsShown("Crosshair") && Game.Stage.Root.GetInChildren<AttackView>()!.CanAttack ? "Crosshair"
        : Game.IsShown("RaidBigRewardPopup") || Game.IsShown("RaidRegularRewardPopup") ? "Collect"
        : Game.Find("Touch")?.GetInParents<RaidInteract>() is { Enabled: true } ? "Touch"

        // Whoever comes back and can build begins in the village.
        : Game.Stage.Root.GetInChildren<WindowsManager>() is { currentState: WindowsManager.States.Village, turns.MayChoosePage: true, bottomMenu.isClickingOnButtonNow: false } ? "SLOT"

        // Tournaments show themselves between spins.
        : Game.Find("GiftRewardPopup")?.Get<Popup>() is { IsOpen: true } && Game.IsShown("GiftRewardPopup/Complete") ? "GiftRewardPopup/Complete"
        : Game.Find("TournamentsLeaderboardPopup")?.Get<Popup>() is { IsOpen: true } ? "TournamentsLeaderboardPopup/CloseButton"
        : null;

    /// <summary>An attack or a raid that the reels have dealt is carried out.</summary>
    public void WaitForMachine()
    {
        while (true)
        {
            string? tap = null;
            Game.WaitUntil(() => IsFree || (tap = NextTap) is not null, "the machine is free", 120);
            if (tap is null)
            {
                return;
            }

            // One that opens by itself still moves under the finger.
            Game.Seconds(tap.StartsWith("Tournaments", StringComparison.Ordinal) ? 0.5 : 0).Tap(tap).WaitUntil(() => NextTap != tap, $"\"{tap}\" answers");
        }
    }

    public SlotPlayer WithSpins(int count)
    {
        Account.cheatsSetSpins(count);
        Game.Step();
        return this;
    }

    /// <summary>Plays the server: the answer to a spin.</summary>
    public void Answer(ESlot kind, int count, params ESlot[] cells) => Event.fireOut(Events.SERVER_ACCOUNT_SPINRESULT, new Account.TSpinResult
    {
        success = true,
        slot1 = (sbyte)cells[0],
        slot2 = (sbyte)cells[1],
        slot3 = (sbyte)cells[2],
        reward_type = kind,
        reward_count = count,
    });

    /// <summary>Plays the server: it has not spun.</summary>
    public void Refuse() => Event.fireOut(Events.SERVER_ACCOUNT_SPINRESULT, new Account.TSpinResult { reward_type = ESlot.nothing });

    /// <summary>One whole spin by hand, pay-out included.</summary>
    public void Spin()
    {
        Game.Tap("SpinButton");
        WaitForMachine();
    }

    /// <summary>The line goes dead; the game notices it and connects again.</summary>
    public void CutConnection()
    {
        EntityNetApp.app!.networkInterface().sock()?.Close();
        Game.Step(5);
        Game.WaitUntil(Game.Core.IsLogedInToGameServer, "logged in again", 120);
        WaitForMachine();
    }

    /// <summary>Spins by hand; now and then the line breaks before the answer, during the run of the reels, or at rest.</summary>
    public void Play(int spins, int cutEvery, int seed)
    {
        var chance = new Random(seed);
        for (var i = 0; i < spins; i++)
        {
            if (Account.spins < 100)
            {
                WithSpins(5000);
            }

            if (chance.Next(cutEvery) != 0)
            {
                Spin();
                continue;
            }

            if (chance.Next(3) > 0)
            {
                Game.Tap("SpinButton").Step(chance.Next(120));
            }

            CutConnection();
        }
    }

    /// <summary>Compares what the player sees with what the account and the database hold.</summary>
    public void CheckBalances()
    {
        // The counters roll for a while; a line that was lost meanwhile is back after the second wait.
        WaitForMachine();
        Game.Seconds(4);
        WaitForMachine();
        var (coins, spins) = Saved();
        Assert.Equal(coins, Account.coins);
        Assert.Equal(spins, Account.spins);
        Assert.Equal(coins.ToString("n0", CultureInfo.InvariantCulture), Game.Read("Coins/Amount"));
        var most = (uint)GameManager.gameSettings!.spins_max_amount;
        Assert.Equal($"{Math.Min(spins, most)}/{most}", Game.Read("Counter/Count"));
        if (spins > most)
        {
            Assert.Equal($"+{spins - most}", Game.Read("Refill"));
        }
    }

    public void Dispose() => Game.Dispose();

    /// <summary>Changes what the services keep of the player, while everything is switched off.</summary>
    public void Rewrite(Action<JsonNode> change)
    {
        RewriteAndStart(change);
        WaitForMachine();
    }

    /// <summary>As <see cref="Rewrite"/>, without waiting for the machine.</summary>
    public void RewriteAndStart(Action<JsonNode> change)
    {
        var id = (long)Account.dbid;
        Game.KillGame().StopServices();
        using (var database = OpenDatabase("ReadWrite"))
        {
            using var query = database.CreateCommand();
            query.CommandText = "SELECT state FROM players WHERE dbid = $id";
            query.Parameters.AddWithValue("$id", id);
            var state = JsonNode.Parse((string)query.ExecuteScalar()!)!;
            change(state);
            query.CommandText = "UPDATE players SET state = $state WHERE dbid = $id";
            query.Parameters.AddWithValue("$state", state.ToJsonString());
            query.ExecuteNonQuery();
        }

        Game.StartServices().StartGame();
    }

    private SqliteConnection OpenDatabase(string mode)
    {
        var file = Directory.GetFiles(Path.Combine(Path.GetDirectoryName(Game.PlayerFolder)!, "services"), "players.db").Single();
        var database = new SqliteConnection($"Data Source={file};Mode={mode};Pooling=False");
        database.Open();
        return database;
    }

    private (ulong Coins, uint Spins) Saved()
    {
        using var database = OpenDatabase("ReadOnly");
        using var query = database.CreateCommand();
        query.CommandText = "SELECT state FROM players WHERE dbid = $id";
        query.Parameters.AddWithValue("$id", (long)Account.dbid);
        using var state = JsonDocument.Parse((string)query.ExecuteScalar()!);
        return (state.RootElement.GetProperty("Coins").GetUInt64(), state.RootElement.GetProperty("Spins").GetUInt32());
    }
}
