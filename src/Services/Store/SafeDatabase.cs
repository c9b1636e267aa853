using Microsoft.Data.Sqlite;

namespace Velmora.Services;

/// <summary>
/// Opens the players' file, in the form of now, and keeps a good copy beside it. A file that is damaged, or holds a player with whom
/// the rules can't play, is set aside; what is good in it, and in the copy for the rest, makes the new one.
/// </summary>
/// <param name="rehearse">Called when there is somebody to try.</param>
internal sealed class SafeDatabase(string path, IPlayerStates states, Func<Rehearsal> rehearse, TimeProvider clock, Action<string> log)
{
    private const int NotAsAsked = 1;
    private const int Corrupt = 11;
    private const int NotADatabase = 26;
    private const int Constraint = 19;

    /// <summary>Clients keep documents by version, so after a loss the count goes on well above all they may know.</summary>
    private const int VersionsSkipped = 1000;

    /// <summary>So many players are read at a time.</summary>
    private const int PlayersAtOnce = 100;

    private static readonly string[] Suffixes = ["", "-wal", "-shm"];

    private string CopyPath => path + ".copy";

    /// <summary>The file as it was before a version of the game carried it on to a new form.</summary>
    private string OlderPath => path + ".older";

    /// <summary>A restored file that is complete, but not yet in its place.</summary>
    private string RestoredPath => path + ".restored";

    /// <summary>An empty file would pass for a sound one without players.</summary>
    private bool HasContent => new FileInfo(path) is { Exists: true, Length: > 0 };

    public Restoration Restoration { get; private set; }

    /// <summary>When the copy in use was made, if there is one.</summary>
    public DateTimeOffset? CopyTime { get; private set; }

    /// <exception cref="NewerFileException">A later version of the game wrote the file; it stays as it is.</exception>
    public Database Open()
    {
        if (File.Exists(RestoredPath))
        {
            TakeRestored();
        }

        if (!HasContent && File.Exists(CopyPath))
        {
            return Restore("it is missing or empty");
        }

        try
        {
            var database = new Database(path);
            try
            {
                if (database.IsSound() && CarryOn(database))
                {
                    return database;
                }
            }
            catch
            {
                database.Dispose();
                throw;
            }

            database.Dispose();
            return Restore("a part of it is damaged");
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            return Restore(error.Message);
        }
    }

    /// <summary>Replaces the copy, unless the file has been damaged meanwhile. With whom the rules can't play, he stays there as he was.</summary>
    public void Copy()
    {
        var fresh = CopyPath + ".new";
        try
        {
            // By a way of its own, so that no player waits for it.
            using var database = new Database(path);
            if (!database.IsSound())
            {
                log("the database is damaged; the old copy stays, and the next start repairs it");
                return;
            }

            Write(database, fresh);
            KeepGood(fresh);
            Place(fresh, CopyPath);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"the database could not be copied, the old copy stays: {error.Message}");
        }
    }

    private Trial StartTrial() => new(CopyPath, states, rehearse, log);

    private static bool IsDamage(SqliteException error) => error.SqliteErrorCode is NotAsAsked or Corrupt or NotADatabase;

    private static void Write(Database database, string file)
    {
        DeleteWithLogs(file);
        database.Execute("VACUUM INTO @0", file);
    }

    /// <summary>One player who is spoilt neither spoils the copy nor keeps the others from it.</summary>
    private void KeepGood(string fresh)
    {
        using var database = new Database(fresh);
        using var trial = StartTrial();
        foreach (var id in CarryStates(database, trial))
        {
            if (trial.Kept(id) is { } kept)
            {
                database.Execute("UPDATE players SET state = @0, form = @1 WHERE dbid = @2", kept.State, kept.Form, id);
            }
        }
    }

    /// <summary>Brings the file and all players to the form of now, or leaves everything as it was: false when one can't be read.</summary>
    private bool CarryOn(Database database)
    {
        if (IsOlder(database))
        {
            log($"the database has an older form; it is kept as {Path.GetFileName(OlderPath)}");
            Write(database, OlderPath + ".new");
            Place(OlderPath + ".new", OlderPath);
        }

        try
        {
            using var trial = StartTrial();
            return database.Transact(() =>
            {
                Schema.Carry(database, Schema.Form);
                return Schema.Fits(database) && CarryStates(database, trial).Count == 0 ? true : throw new UnreadableException();
            });
        }
        catch (UnreadableException)
        {
            return false;
        }
    }

    private bool IsOlder(Database database) => database.Form < Schema.Form
        ? database.Query("SELECT 1 FROM sqlite_master LIMIT 1", _ => true).Count > 0
        : database.Query("SELECT 1 FROM players WHERE form < @0 LIMIT 1", _ => true, states.Form).Count > 0;

    /// <summary>Reads all players as the rules do, and writes those of an older form anew; the ids of those who are spoilt.</summary>
    private List<long> CarryStates(Database database, Trial? trial = null)
    {
        List<long> unreadable = [];
        for (var last = long.MinValue; ;)
        {
            var players = database.Query(
                $"SELECT dbid, form, state FROM players WHERE dbid > @0 AND state IS NOT NULL ORDER BY dbid LIMIT {PlayersAtOnce}",
                row => (Id: row.GetInt64(0), Form: row.GetInt32(1), State: row.GetString(2)),
                last);
            if (players.Count == 0)
            {
                return unreadable;
            }

            if (players.Exists(player => player.Form > states.Form))
            {
                throw new NewerFileException();
            }

            var carried = players.AsParallel().AsOrdered().Select(player => Carry(player.Id, player.State, player.Form)).ToArray();
            foreach (var ((id, form, _), state) in players.Zip(carried))
            {
                if (state is null || trial?.IsSpoilt(id, state) == true)
                {
                    unreadable.Add(id);
                }
                else if (form != states.Form)
                {
                    database.Execute("UPDATE players SET state = @0, form = @1 WHERE dbid = @2", state, states.Form, id);
                }
            }

            last = players[^1].Id;
        }
    }

    /// <summary>The state in the form of now; null when the rules can't read it.</summary>
    private string? Carry(long id, string state, int form)
    {
        if (form > states.Form)
        {
            throw new NewerFileException();
        }

        try
        {
            return states.Carry(state, form);
        }
        catch (Exception error)
        {
            log($"player {id} can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>The damaged file stays in its place until the new one is complete.</summary>
    private Database Restore(string reason)
    {
        log($"the database can't be read: {reason}");
        var fresh = path + ".new";
        DeleteWithLogs(fresh);
        using (var database = OpenCopy(fresh))
        {
            database.Execute("PRAGMA foreign_keys = OFF");
            Restoration = database.Transact(() =>
            {
                if (CopyTime is null && File.Exists(CopyPath))
                {
                    TakeOver(database, GoodCopy.Address(CopyPath));
                }

                var isWhole = HasContent && TakeOver(database, path);
                Schema.Carry(database, Schema.Form);
                var lost = CarryStates(database);
                lost.ForEach(id => database.Execute("UPDATE players SET state = NULL WHERE dbid = @0", id));
                Complete(database);
                return lost.Count > 0 ? Restoration.Partial
                    : isWhole ? Restoration.Whole
                    : CopyTime is null ? Restoration.Partial : Restoration.FromCopy;
            });
        }

        var aside = $"{path}.broken-{clock.GetUtcNow():yyyyMMddHHmmss}";
        foreach (var suffix in Suffixes.Where(suffix => File.Exists(path + suffix)))
        {
            File.Copy(path + suffix, aside + suffix, overwrite: true);
        }

        Place(fresh, RestoredPath);
        TakeRestored();
        log($"the database was restored ({Restoration}); what was damaged is kept as {Path.GetFileName(aside)}");
        return new Database(path);
    }

    private void TakeRestored()
    {
        DeleteWithLogs(path);
        File.Move(RestoredPath, path);
    }

    /// <summary>The new file is on the disk for good before it takes the place of the one before.</summary>
    private static void Place(string fresh, string place)
    {
        using (var file = File.OpenHandle(fresh, FileMode.Open, FileAccess.ReadWrite))
        {
            RandomAccess.FlushToDisk(file);
        }

        File.Move(fresh, place, overwrite: true);
    }

    private static void DeleteWithLogs(string file)
    {
        // The logs first: alone they would be taken for those of the next file of this name.
        foreach (var suffix in Suffixes.Reverse())
        {
            File.Delete(file + suffix);
        }
    }

    /// <summary>A new file that holds all that the copy does, or nothing yet when that is damaged, too.</summary>
    private Database OpenCopy(string fresh)
    {
        if (File.Exists(CopyPath))
        {
            File.Copy(CopyPath, fresh);
            if (IsSound(fresh))
            {
                CopyTime = File.GetLastWriteTimeUtc(CopyPath);
            }
            else
            {
                log("the copy is damaged, too");
                DeleteWithLogs(fresh);
            }
        }

        return new Database(fresh);
    }

    private static bool IsSound(string file)
    {
        try
        {
            using var database = new Database(file);
            return database.IsSound();
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            return false;
        }
    }

    /// <summary>Takes every row that can be read from a damaged file; false when players are missing there.</summary>
    private bool TakeOver(Database database, string source)
    {
        try
        {
            using var damaged = new SqliteConnection(new SqliteConnectionStringBuilder
            {
                DataSource = source,
                Mode = SqliteOpenMode.ReadOnly,
                Pooling = false,
            }.ToString());
            damaged.Open();

            using var trial = StartTrial();

            // Rows go into tables of their own form, and on from there with all others.
            Schema.Carry(database, Math.Clamp((int)(long)Read(damaged, "PRAGMA user_version"), 1, Schema.Form));
            var isWhole = true;
            foreach (var table in database.Query("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'", row => row.GetString(0)))
            {
                // From both ends up to the damaged place. Documents are made anew.
                if (!TakeRows(damaged, database, table, "ASC", trial))
                {
                    TakeRows(damaged, database, table, "DESC", trial);
                    isWhole &= table == "documents";
                }
            }

            return isWhole;
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            log($"nothing can be read from the damaged file: {error.Message}");
            return false;
        }
    }

    private static object Read(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar()!;
    }

    private bool TakeRows(SqliteConnection damaged, Database database, string table, string order, Trial trial)
    {
        try
        {
            using var command = damaged.CreateCommand();
            command.CommandText = $"SELECT * FROM {table} ORDER BY rowid {order}";
            using var reader = command.ExecuteReader();
            var known = database.Query("SELECT name FROM pragma_table_info(@0)", row => row.GetString(0), table);
            var columns = Enumerable.Range(0, reader.FieldCount).Where(i => known.Contains(reader.GetName(i))).ToArray();
            var insert = $"INSERT OR REPLACE INTO {table} ({string.Join(", ", columns.Select(reader.GetName))}) "
                + $"VALUES ({string.Join(", ", columns.Select((_, place) => $"@{place}"))})";
            var isWhole = true;
            while (reader.Read())
            {
                isWhole &= (table != "players" || IsGood(reader, trial)) && TryTake([.. columns.Select(reader.GetValue)]);
            }

            return isWhole;

            bool TryTake(object[] row)
            {
                try
                {
                    return database.Execute(insert, row) > 0;
                }
                catch (SqliteException error) when (error.SqliteErrorCode == Constraint)
                {
                    return false; // Nobody has written it like this.
                }
            }
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            return false;
        }
    }

    /// <summary>Read as the rules read it, whatever kind of value it is. Who has played never has nothing again.</summary>
    private bool IsGood(SqliteDataReader player, Trial trial)
    {
        var names = Enumerable.Range(0, player.FieldCount).Select(player.GetName).ToList();
        var (id, state, form) = ((long)player["dbid"], names.IndexOf("state"), names.IndexOf("form"));
        return state >= 0 && (player.IsDBNull(state) ? trial.Kept(id) is null
            : Carry(id, player.GetString(state), form < 0 ? 1 : player.GetInt32(form)) is { } carried && !trial.IsSpoilt(id, carried));
    }

    /// <summary>No id of a lost player is given again, and no version of a lost document.</summary>
    private static void Complete(Database database)
    {
        database.Execute("INSERT OR IGNORE INTO players (dbid, created, registered) SELECT DISTINCT dbid, 0, 0 FROM bindings");
        database.Execute(
            $"""
            INSERT INTO documents SELECT kind, MAX(version) + {VersionsSkipped}, '' FROM (
                SELECT kind, version FROM documents
                UNION ALL SELECT '{DocumentStore.Settings}', 0 UNION ALL SELECT '{DocumentStore.Bundles}', 0) GROUP BY kind
            """);
    }

    /// <summary>Undoes what was carried on so far.</summary>
    private sealed class UnreadableException : Exception;
}
