using Microsoft.Data.Sqlite;

namespace Velmora.Services;

/// <summary>
/// Opens the players' file and keeps a good copy beside it. A damaged file is set aside; what can still be read
/// of it, and of the copy for the rest, makes the new one.
/// </summary>
internal sealed class SafeDatabase(string path, TimeProvider clock, Action<string> log)
{
    private const int Corrupt = 11;
    private const int NotADatabase = 26;

    /// <summary>Clients keep documents by version, so after a loss the count goes on well above all they may know.</summary>
    private const int VersionsSkipped = 1000;

    private static readonly string[] Tables = ["players", "bindings", "identities", "devices", "tokens", "documents"];

    private static readonly string[] Suffixes = ["", "-wal", "-shm"];

    private string CopyPath => path + ".copy";

    /// <summary>An empty file would pass for a sound one without players.</summary>
    private bool HasContent => new FileInfo(path) is { Exists: true, Length: > 0 };

    public Restoration Restoration { get; private set; }

    /// <summary>When the copy in use was made, if there is one.</summary>
    public DateTimeOffset? CopyTime { get; private set; }

    public Database Open()
    {
        if (!HasContent && File.Exists(CopyPath))
        {
            return Restore("it is missing or empty");
        }

        try
        {
            var database = new Database(path);
            try
            {
                if (database.IsSound())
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

    /// <summary>Replaces the copy, unless the file has been damaged meanwhile.</summary>
    public void Copy(Database database)
    {
        var fresh = CopyPath + ".new";
        try
        {
            if (!database.IsSound())
            {
                log("the database is damaged; the old copy stays, and the next start repairs it");
                return;
            }

            File.Delete(fresh);
            database.Execute("VACUUM INTO @0", fresh);
            File.Move(fresh, CopyPath, overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"the database could not be copied, the old copy stays: {error.Message}");
        }
    }

    private static bool IsDamage(SqliteException error) => error.SqliteErrorCode is Corrupt or NotADatabase;

    /// <summary>The damaged file stays in its place until the new one is complete.</summary>
    private Database Restore(string reason)
    {
        log($"the database can't be read: {reason}");
        var fresh = path + ".new";
        DeleteWithLogs(fresh);
        using (var database = OpenCopy(fresh) ?? new Database(fresh))
        {
            database.Execute("PRAGMA foreign_keys = OFF");
            var isWhole = database.Transact(() =>
            {
                var isWhole = HasContent && TakeOver(database);
                Complete(database);
                return isWhole;
            });
            Restoration = isWhole ? Restoration.Whole : CopyTime is null ? Restoration.Partial : Restoration.FromCopy;
        }

        var aside = $"{path}.broken-{clock.GetUtcNow():yyyyMMddHHmmss}";
        foreach (var suffix in Suffixes.Where(suffix => File.Exists(path + suffix)))
        {
            File.Copy(path + suffix, aside + suffix, overwrite: true);
        }

        DeleteWithLogs(path);
        File.Move(fresh, path);
        log($"the database was restored ({Restoration}); what was damaged is kept as {Path.GetFileName(aside)}");
        return new Database(path);
    }

    private static void DeleteWithLogs(string file)
    {
        // The logs first: alone they would be taken for those of the next file of this name.
        foreach (var suffix in Suffixes.Reverse())
        {
            File.Delete(file + suffix);
        }
    }

    private Database? OpenCopy(string fresh)
    {
        if (!File.Exists(CopyPath))
        {
            return null;
        }

        try
        {
            File.Copy(CopyPath, fresh);
            var database = new Database(fresh);
            CopyTime = File.GetLastWriteTimeUtc(CopyPath);
            return database;
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            log($"the copy can't be read either: {error.Message}");
            DeleteWithLogs(fresh);
            return null;
        }
    }

    /// <summary>Takes every row that can be read from the damaged file; false when players are missing there.</summary>
    private bool TakeOver(Database database)
    {
        try
        {
            using var damaged = new SqliteConnection(new SqliteConnectionStringBuilder
            {
                DataSource = path,
                Mode = SqliteOpenMode.ReadOnly,
                Pooling = false,
            }.ToString());
            damaged.Open();
            var isWhole = true;
            foreach (var table in Tables)
            {
                // From both ends up to the damaged place. Documents are made anew.
                if (!TakeRows(damaged, database, table, "ASC"))
                {
                    TakeRows(damaged, database, table, "DESC");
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

    private static bool TakeRows(SqliteConnection damaged, Database database, string table, string order)
    {
        try
        {
            using var command = damaged.CreateCommand();
            command.CommandText = $"SELECT * FROM {table} ORDER BY rowid {order}";
            using var reader = command.ExecuteReader();
            var places = string.Join(", ", Enumerable.Range(0, reader.FieldCount).Select(i => $"@{i}"));
            var isWhole = true;
            while (reader.Read())
            {
                var row = new object[reader.FieldCount];
                reader.GetValues(row);
                if (table == "players" && row[^1] is string state && !IsJson(database, state))
                {
                    isWhole = false;
                    continue;
                }

                database.Execute($"INSERT OR REPLACE INTO {table} VALUES ({places})", row);
            }

            return isWhole;
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            return false;
        }
    }

    private static bool IsJson(Database database, string text) =>
        database.Query("SELECT json_valid(@0)", row => row.GetBoolean(0), text)[0];

    /// <summary>No id of a lost player is given again, and no version of a lost document.</summary>
    private static void Complete(Database database)
    {
        database.Execute("INSERT OR IGNORE INTO players SELECT DISTINCT dbid, 0, 0, NULL FROM bindings");
        database.Execute(
            $"""
            INSERT INTO documents SELECT kind, MAX(version) + {VersionsSkipped}, '' FROM (
                SELECT kind, version FROM documents
                UNION ALL SELECT '{DocumentStore.Settings}', 0 UNION ALL SELECT '{DocumentStore.Bundles}', 0) GROUP BY kind
            """);
    }
}
