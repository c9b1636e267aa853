using Microsoft.Data.Sqlite;

namespace Velmora.Services;

/// <summary>
/// The one file that keeps players, identities and published documents. Every call is safe from any
/// thread; what belongs together goes through <see cref="Transact"/>.
/// </summary>
internal sealed class Database : IDisposable
{
    private const string Schema = """
        CREATE TABLE IF NOT EXISTS players (
            dbid INTEGER PRIMARY KEY, created INTEGER NOT NULL, registered INTEGER NOT NULL, state TEXT);
        CREATE TABLE IF NOT EXISTS bindings (
            kind TEXT NOT NULL, id TEXT NOT NULL, dbid INTEGER NOT NULL REFERENCES players, PRIMARY KEY (kind, id));
        CREATE TABLE IF NOT EXISTS identities (
            id INTEGER PRIMARY KEY AUTOINCREMENT, created INTEGER NOT NULL, email TEXT UNIQUE);
        CREATE TABLE IF NOT EXISTS devices (
            device TEXT PRIMARY KEY, identity INTEGER NOT NULL REFERENCES identities);
        CREATE TABLE IF NOT EXISTS tokens (
            hash BLOB PRIMARY KEY, identity INTEGER NOT NULL REFERENCES identities);
        CREATE TABLE IF NOT EXISTS documents (
            kind TEXT NOT NULL, version INTEGER NOT NULL, body TEXT NOT NULL, PRIMARY KEY (kind, version));
        """;

    private readonly Lock _lock = new();
    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private SqliteTransaction? _transaction;

    public Database(string path)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            _connection.Open();
            Execute("PRAGMA journal_mode = WAL");
            Execute("PRAGMA synchronous = NORMAL");
            Execute(Schema);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Reads the whole file: false when a page of it or the state of a player is spoilt.</summary>
    public bool IsSound() =>
        Query("PRAGMA quick_check(1)", row => row.GetString(0)) is ["ok"]
        && Query("SELECT 1 FROM players WHERE state IS NOT NULL AND NOT json_valid(state) LIMIT 1", _ => true).Count == 0;

    /// <summary>All of it or none of it.</summary>
    public T Transact<T>(Func<T> work)
    {
        lock (_lock)
        {
            if (_transaction is not null)
            {
                return work();
            }

            using var transaction = _transaction = _connection.BeginTransaction();
            try
            {
                var result = work();
                transaction.Commit();
                return result;
            }
            finally
            {
                _transaction = null;
            }
        }
    }

    /// <summary>Runs a statement with its values as @0, @1...; the number of rows it changed.</summary>
    public int Execute(string sql, params object?[] values)
    {
        lock (_lock)
        {
            return Prepare(sql, values).ExecuteNonQuery();
        }
    }

    public List<T> Query<T>(string sql, Func<SqliteDataReader, T> read, params object?[] values)
    {
        lock (_lock)
        {
            using var reader = Prepare(sql, values).ExecuteReader();
            var rows = new List<T>();
            while (reader.Read())
            {
                rows.Add(read(reader));
            }

            return rows;
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            foreach (var command in _commands.Values)
            {
                command.Dispose();
            }

            _connection.Dispose();
        }
    }

    private SqliteCommand Prepare(string sql, object?[] values)
    {
        if (!_commands.TryGetValue(sql, out var command))
        {
            _commands[sql] = command = _connection.CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++)
            {
                command.Parameters.Add(new SqliteParameter { ParameterName = $"@{i}" });
            }
        }

        command.Transaction = _transaction;
        for (var i = 0; i < values.Length; i++)
        {
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        }

        return command;
    }
}
