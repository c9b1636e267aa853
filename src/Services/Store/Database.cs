using Microsoft.Data.Sqlite;

namespace Velmora.Services;

/// <summary>
/// The one file that keeps players, identities and published documents. Every call is safe from any
/// thread; what belongs together goes through <see cref="Transact"/>.
/// </summary>
internal sealed class Database : IDisposable
{
    private const int ReadOnly = 8;
    private const int CannotOpen = 14;
    private const int NotADatabase = 26;

    /// <summary>No version ever gets so far.</summary>
    private const int AbsurdForm = 10_000;

    private readonly Lock _lock = new();
    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private SqliteTransaction? _transaction;

    /// <exception cref="NewerFileException">Nothing in the file was touched.</exception>
    /// <exception cref="UnauthorizedAccessException">The file can't be written, and would lose what players do from now on.</exception>
    public Database(string path)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            _connection.Open();

            // The library opens what it may not write, too, and tells of it with the first change.
            if (SQLitePCL.raw.sqlite3_db_readonly(_connection.Handle, "main") != 0)
            {
                throw new UnauthorizedAccessException($"{path} can't be written.");
            }

            if (Form > Schema.Form)
            {
                throw Form < AbsurdForm ? new NewerFileException() : new SqliteException($"{path} begins with rubbish.", NotADatabase);
            }

            Execute("PRAGMA journal_mode = WAL");
            Execute("PRAGMA synchronous = NORMAL");
        }
        catch (SqliteException error) when (error.SqliteErrorCode is ReadOnly or CannotOpen)
        {
            Dispose();
            throw new UnauthorizedAccessException($"{path} can't be written.", error);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>How many steps of the <see cref="Schema"/> the file has taken.</summary>
    public int Form => Query("PRAGMA user_version", row => row.GetInt32(0))[0];

    /// <summary>Reads the whole file: false when a page of it is spoilt. Without the indexes nobody would be found.</summary>
    public bool IsSound() => Query("PRAGMA integrity_check(1)", row => row.GetString(0)) is ["ok"];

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
