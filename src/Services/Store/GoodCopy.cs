using Microsoft.Data.Sqlite;

namespace Velmora.Services;

/// <summary>Players as they were when the file was last copied.</summary>
internal sealed class GoodCopy : IDisposable
{
    private readonly SqliteConnection _connection;
    private readonly SqliteCommand _find;

    private GoodCopy(string path)
    {
        _connection = new(new SqliteConnectionStringBuilder
        {
            DataSource = Address(path),
            Mode = SqliteOpenMode.ReadOnly,
            Pooling = false,
        }.ToString());
        _find = _connection.CreateCommand();
        _find.CommandText = "SELECT state, form FROM players WHERE dbid = @0 AND state IS NOT NULL";
        _find.Parameters.Add("@0", SqliteType.Integer);
    }

    /// <summary>By which the library reads a file that nobody writes, and leaves it alone.</summary>
    public static string Address(string path) => new Uri(Path.GetFullPath(path)).AbsoluteUri + "?immutable=1";

    /// <summary>Null when there is no copy, or none that can be compared with a file of now.</summary>
    public static GoodCopy? Open(string path)
    {
        if (!File.Exists(path))
        {
            return null;
        }

        var copy = new GoodCopy(path);
        try
        {
            copy._connection.Open();
            copy._find.Prepare();
            return copy;
        }
        catch (SqliteException)
        {
            copy.Dispose();
            return null;
        }
    }

    /// <summary>Null also where the copy is damaged.</summary>
    public (string State, int Form)? Find(long dbid)
    {
        _find.Parameters[0].Value = dbid;
        try
        {
            using var row = _find.ExecuteReader();
            return row.Read() ? (row.GetString(0), row.GetInt32(1)) : null;
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    public void Dispose()
    {
        _find.Dispose();
        _connection.Dispose();
    }
}
