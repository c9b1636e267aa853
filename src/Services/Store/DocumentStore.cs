namespace Velmora.Services;

/// <summary>Published documents by version. A text that differs from the last one gets the next version.</summary>
internal sealed class DocumentStore(Database database)
{
    public const string Settings = "settings";
    public const string Bundles = "bundles";

    /// <summary>A client asks for the version it was told at its start, never for one long gone.</summary>
    private const int KeptVersions = 10;

    public ushort Publish(string kind, string body) => database.Transact(() =>
    {
        var last = database.Query(
            "SELECT version, body FROM documents WHERE kind = @0 ORDER BY version DESC LIMIT 1",
            row => (Version: row.GetInt32(0), Body: row.GetString(1)),
            kind).FirstOrDefault();
        if (last.Body == body)
        {
            return (ushort)last.Version;
        }

        var version = checked((ushort)(last.Version + 1));
        database.Execute("INSERT INTO documents (kind, version, body) VALUES (@0, @1, @2)", kind, version, body);
        database.Execute("DELETE FROM documents WHERE kind = @0 AND version <= @1", kind, version - KeptVersions);
        return version;
    });

    public string? Find(string kind, int version) =>
        database.Query("SELECT body FROM documents WHERE kind = @0 AND version = @1", row => row.GetString(0), kind, version)
            .FirstOrDefault();
}
