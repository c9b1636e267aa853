/*
 * Checks that players outlive damage to players.db, an interrupted restoration, a change of form
 * and a full disk. Most tests start a Fixture, launch the game for a device or two, change the
 * files and restart, then compare Host.Restoration and the launch counters with what should have
 * survived. Launch adds one to the stored count before returning it, so a result of 2 means that 1
 * was kept. Run, ClearPlayers and Spoil do the damage, through SQL or on the raw bytes. The first
 * player of a new file has the dbid 361, which the SQL relies on.
 */
using System.Text;
using Microsoft.Data.Sqlite;

namespace Velmora.Services.Tests;

public class StorageTests
{
    /// <summary>
    /// Where the damage lies: the file is empty, its header is gone, or the page of a table is, a player is nothing but zeros, or the
    /// name of a column is another. The player has launched the game once more since the last copy.
    /// </summary>
    [Theory]
    [InlineData("everything", 1UL, Restoration.FromCopy)]
    [InlineData("header", 1UL, Restoration.FromCopy)]
    [InlineData("players", 1UL, Restoration.FromCopy)]
    [InlineData("row", 1UL, Restoration.FromCopy)]
    [InlineData("name", 2UL, Restoration.FromCopy)]
    [InlineData("documents", 2UL, Restoration.Whole)]
    public async Task A_damaged_file_is_put_together_again(string place, ulong launches, Restoration restoration)
    {
        // At 50,000 characters the settings are longer than twelve pages of 4096 bytes.
        var settings = $"[\"{new string('s', 50_000)}\"]";
        await using var services = await Fixture.Start(options => options with { Settings = _ => settings });
        await Launch(services, "one");
        // The copy falls between the two launches: it knows of one, the file of two. That is how
        // the expected counter tells which of them a player was taken from.
        services.Clock.Advance(TimeSpan.FromMinutes(20));
        await Launch(services, "one");
        var path = services.FilePath("players.db");
        // The copy is read while the host still runs and written back once it has stopped, so that
        // it holds one launch whatever stopping does to it.
        var copy = await File.ReadAllBytesAsync(path + ".copy");
        await services.Host.DisposeAsync();
        await File.WriteAllBytesAsync(path + ".copy", copy);
        if (place == "row")
        {
            ClearPlayers(services);
        }
        else if (place == "name")
        {
            // Edits the text of the schema and leaves the rows alone. The new name is as long as
            // the old one, and the counter of 2 shows that the players are still read from the
            // file itself.
            Run(services, "PRAGMA writable_schema = 1; UPDATE sqlite_master SET sql = replace(sql, 'latest', 'lbtest')");
        }
        else
        {
            await Spoil(path, place);
        }

        await services.Restart(options => options with { Settings = _ => settings });
        Assert.Equal(restoration, services.Host.Restoration);
        using (var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one")))
        {
            // Looks at the counter without launching again, so this is the stored number.
            Assert.Equal((361UL, launches), (player.Properties["dbid"], player.Properties["launch_counter"]));
        }

        // A second start finds nothing to mend, which proves that the restored file is whole by
        // itself.
        await services.Restart(options => options with { Settings = _ => settings });
        Assert.Equal(Restoration.None, services.Host.Restoration);
    }

    /// <summary>As no rule would write it, but valid all the same.</summary>
    [Fact]
    public async Task A_player_whom_the_rules_cannot_read_is_taken_from_the_copy_and_never_reaches_it()
    {
        await using var services = await Fixture.Start();
        await Launch(services, "one");
        await Launch(services, "two");
        services.Clock.Advance(TimeSpan.FromMinutes(20));
        await Launch(services, "one");
        await Launch(services, "two");
        // The text is valid JSON and the database is sound, so the damage shows only when the
        // state is read as a player.
        Run(services, "UPDATE players SET state = 'null' WHERE dbid = 361");

        await services.Restart();
        Assert.Equal(Restoration.FromCopy, services.Host.Restoration);
        // Player one goes back to the 1 of the copy and launches to 2; player two keeps the 2 of
        // the file and launches to 3. One bad row must not set the others back.
        Assert.Equal((2UL, 3UL), (await Launch(services, "one"), await Launch(services, "two")));

        // Without a copy the player begins anew, and nobody else does.
        Run(services, "UPDATE players SET state = 'null' WHERE dbid = 361");
        // The copy is deleted inside the restart, before the new host looks for it, so nothing is
        // left to take player one from.
        await services.Restart(() =>
        {
            File.Delete(services.FilePath("players.db.copy"));
            return Task.CompletedTask;
        });
        Assert.Equal(Restoration.Partial, services.Host.Restoration);
        Assert.Equal((1UL, 4UL), (await Launch(services, "one"), await Launch(services, "two")));
    }

    /// <summary>All of it can be read, and stops the player at his login. Where the copy knows nothing better, he waits for better rules.</summary>
    [Theory]
    [InlineData("json_set(state, '$.Adverts.Seen', json('{\"1\":null}'))")]
    [InlineData("json_set(state, '$.Gifts.Support', json('[{\"Key\":1}]'))")]
    [InlineData("x'6e6f7065'")]
    public async Task A_player_who_cannot_come_in_is_taken_from_the_copy_and_never_reaches_it(string spoilt)
    {
        // The real rules and states are needed here, since it is they that must fail on such a
        // player.
        await using var services = await Fixture.Start(WithRules);
        await Launch(services, "one");
        await Launch(services, "two");
        await services.Restart(WithRules);
        await Launch(services, "two");
        Run(services, $"UPDATE players SET state = {spoilt} WHERE dbid = 361");
        // The time for another copy passes while the damaged row is in the file. Had the row been
        // copied, player one could not come back with his first launch and reach 2.
        services.Clock.Advance(TimeSpan.FromMinutes(20));

        await services.Restart(WithRules);
        Assert.Equal(Restoration.FromCopy, services.Host.Restoration);
        Assert.Equal((2UL, 3UL), (await Launch(services, "one"), await Launch(services, "two")));

        static ServiceHostOptions WithRules(ServiceHostOptions options) => options with
        {
            Settings = day => GameDesign.Create(day).ToJson(),
            Game = setup => new GameRules(setup),
            States = new PlayerStates(),
        };
    }

    /// <summary>Neither is whole, and each has what the other lacks.</summary>
    [Fact]
    public async Task A_file_and_its_copy_that_are_both_damaged_make_a_good_one()
    {
        await using var services = await Fixture.Start();
        await Launch(services, "one");
        await services.Restart(async () =>
        {
            // The file loses its players and the copy its identities. To reach 2, the device must
            // be led by the one to the player kept in the other.
            await Spoil(services.FilePath("players.db"), "players");
            await Spoil(services.FilePath("players.db.copy"), "identities");
        });
        Assert.Equal((Restoration.Partial, 2UL), (services.Host.Restoration, await Launch(services, "one")));
    }

    /// <summary>The program was killed when the new file was complete, and the damaged one still in its place.</summary>
    [Fact]
    public async Task A_restoration_that_was_cut_off_is_finished()
    {
        await using var services = await Fixture.Start();
        await Launch(services, "one");
        await services.Restart(() =>
        {
            // The good file waits under the name it has before it takes its place, and rubbish
            // stands where it belongs. Finishing the move is no new restoration, hence None.
            File.Move(services.FilePath("players.db"), services.FilePath("players.db.restored"));
            return File.WriteAllTextAsync(services.FilePath("players.db"), "rubbish");
        });
        Assert.Equal((Restoration.None, 2UL), (services.Host.Restoration, await Launch(services, "one")));
    }

    [Fact]
    public async Task Players_of_an_older_form_are_carried_on_and_kept_as_they_were()
    {
        await using var services = await Fixture.Start();
        await Launch(services, "one");
        await services.Restart(options => options with { States = new PlainStates(3) });
        // Launch adds one, so 22 means that the stored 1 was carried on to 21. The 23 after
        // another restart shows that a player already in the new form is not carried on again.
        Assert.Equal(22UL, await Launch(services, "one"));
        await services.Restart(options => options with { States = new PlainStates(3) });
        Assert.Equal(23UL, await Launch(services, "one"));
        // The row of the earlier form stays in a file of its own, with the state it had before the
        // change.
        Assert.Equal("1", Run(services, "SELECT state FROM players WHERE form = 1", "players.db.older"));
    }

    /// <summary>
    /// Either the whole file or a single player can be of a newer form, and both must stop the
    /// start.
    /// </summary>
    [Theory]
    [InlineData("PRAGMA user_version = 1000")]
    [InlineData("UPDATE players SET form = 1000")]
    public async Task A_file_of_a_newer_version_is_refused_and_stays_as_it_is(string change)
    {
        await using var services = await Fixture.Start();
        await Launch(services, "one");
        // The host has to be stopped before the bytes are read, so that nothing but the refused
        // start could change them.
        await services.Host.DisposeAsync();
        Run(services, change);
        var before = await File.ReadAllBytesAsync(services.FilePath("players.db"));

        await Assert.ThrowsAsync<NewerFileException>(() => services.Restart());
        Assert.Equal(before, await File.ReadAllBytesAsync(services.FilePath("players.db")));
        // The full list of names shows that the refusal leaves no further file behind, neither one
        // set aside nor one half restored.
        Assert.Equal(["players.db", "players.db.copy"], Directory.GetFiles(services.FilePath("."), "players.*").Select(Path.GetFileName).Order());
    }

    /// <summary>It would be found out only when the first player's deeds are lost.</summary>
    [Fact]
    public async Task Where_no_player_can_be_kept_nothing_starts()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            // A folder that bears the name of the database cannot be opened as a file, so the
            // start must fail at once.
            folder.CreateSubdirectory("players.db");
            await Assert.ThrowsAsync<UnauthorizedAccessException>(() => Fixture.Start(options => options with { DataFolder = folder.FullName }));
        }
        finally
        {
            // The failed start returns no Fixture that could be disposed, so the test removes its
            // folder itself.
            folder.Delete(recursive: true);
        }
    }

    /// <summary>
    /// Runs the SQL on a connection of its own and returns the first column of the first row, or
    /// null if there is none. Without pooling the file is let go on return; a pooled connection
    /// could keep it open while the test moves or overwrites it.
    /// </summary>
    private static object? Run(Fixture services, string sql, string file = "players.db")
    {
        using var connection = new SqliteConnection($"Data Source={services.FilePath(file)};Pooling=False");
        connection.Open();
        using var command = new SqliteCommand(sql, connection);
        return command.ExecuteScalar();
    }

    /// <summary>The table allows it only while its form is another one.</summary>
    private static void ClearPlayers(Fixture services)
    {
        Run(services, "PRAGMA writable_schema = 1; UPDATE sqlite_master SET sql = replace(sql, 'created INTEGER NOT NULL', 'created INTEGER') WHERE name = 'players'");
        Run(services, "UPDATE players SET created = NULL, state = NULL");
        // Puts the rule back, so that the table looks as it should and its rows alone break it.
        Run(services, "PRAGMA writable_schema = 1; UPDATE sqlite_master SET sql = replace(sql, 'created INTEGER', 'created INTEGER NOT NULL') WHERE name = 'players'");
    }

    /// <summary>How often the player of this device has launched the game now.</summary>
    private static async Task<object> Launch(Fixture services, string device)
    {
        // Logs in and out each time, so the count comes from the host and not from an earlier
        // connection.
        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device(device));
        await player.Ask("reqIncrementLaunchCounter");
        return player.Properties["launch_counter"];
    }

    /// <summary>Empties the file, or writes rubbish over its header or over the first page of a table.</summary>
    private static async Task Spoil(string path, string place)
    {
        if (place == "everything")
        {
            await File.WriteAllBytesAsync(path, []);
            return;
        }

        const int Page = 4096;
        // SQLite counts pages from 1, and the first one holds the header. Page 3, for example,
        // fills the bytes 8192 to 12287.
        var page = 1;
        if (place != "header")
        {
            using var connection = new SqliteConnection($"Data Source={path};Pooling=False");
            connection.Open();
            using var command = new SqliteCommand($"SELECT rootpage FROM sqlite_master WHERE name = '{place}'", connection);
            // The name must be in the schema: a missing one gives null, then page 0, and the span
            // below would start before the array and throw.
            page = Convert.ToInt32(command.ExecuteScalar());
        }

        // The connection was closed with its block, so the file is read and written with no handle
        // of this method open.
        var bytes = await File.ReadAllBytesAsync(path);
        bytes.AsSpan((page - 1) * Page, Page).Fill(0x55);
        await File.WriteAllBytesAsync(path, bytes);
    }

    [Fact]
    public async Task A_file_that_is_no_database_is_kept_aside_and_a_new_one_starts()
    {
        await using var services = await Fixture.Start();
        await services.Host.DisposeAsync();
        var rubbish = string.Concat(Enumerable.Repeat("rubbish ", 1000));
        await File.WriteAllTextAsync(services.FilePath("players.db"), rubbish, Encoding.ASCII);

        // The start must succeed although nothing can be saved from the file: the next player gets
        // the first dbid, and the rubbish is found unchanged beside the new database.
        await services.Restart();

        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));
        Assert.Equal(361ul, player.Properties["dbid"]);
        var aside = Directory.GetFiles(services.FilePath("."), "players.db.broken-*").Single();
        Assert.Equal(rubbish, await File.ReadAllTextAsync(aside));
    }

    [Fact]
    public async Task An_answer_waits_until_the_change_behind_it_is_saved()
    {
        var disk = new FullDisk();
        await using var services = await Fixture.Start(options => options with { Game = setup => new FailingGame(new(setup), disk) });
        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));

        // The login is over by now, so the ping is the first request that meets the full disk.
        disk.IsFull = true;
        await player.Request("ping");
        // The tick changes nothing and is answered at once. It was sent after the ping, so a pong
        // that had not waited would arrive before it.
        await player.Connection.Send("Baseapp_onClientActiveTick");
        await player.Connection.Expect("Client_onAppActiveTickCB"); // No pong before it.

        disk.IsFull = false;
        // With room on the disk again, one second on the clock is enough for another attempt,
        // which lets the held answer go.
        services.Clock.Advance(TimeSpan.FromSeconds(1));
        await player.ExpectCall("onPing");
    }

    private sealed class FullDisk
    {
        /// <summary>
        /// Set by the test and read by the host, possibly on another thread, so it is volatile to
        /// be seen at once.
        /// </summary>
        public volatile bool IsFull;
    }

    /// <summary>While the disk is full, reports a change that cannot be saved.</summary>
    private sealed class FailingGame(PlainGame game, FullDisk disk) : IGame
    {
        public IPlayer Open(ulong dbid) => game.Open(dbid);

        /// <summary>
        /// Throws before it asks the inner game, so the changes are not taken from it and a later
        /// call can still fetch them.
        /// </summary>
        public IReadOnlyCollection<PlayerState> TakeChanges() =>
            disk.IsFull ? throw new IOException("the disk is full") : game.TakeChanges();

        public void Undo() => game.Undo();
    }
}
