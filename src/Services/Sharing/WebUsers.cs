using System.Text.Json.Nodes;

namespace Velmora.Services;

/// <summary>What the web service knows of players: what their games tell about them, and who brought whom.</summary>
internal sealed class WebUsers(Database database, PlayerStore players, TimeProvider clock)
{
    /// <summary>A list is read whole by the game of whoever has brought them.</summary>
    private const int MostReferrals = 100;

    private const string Columns = "id, record, referrer, ref_score, taken_score, created, updated";

    /// <summary>Where else a user is known, and as whom: who knows that could sign in as him.</summary>
    private static readonly string[] Private = ["fb", "gp", "gc", "fcm"];

    private long Now => clock.GetUtcNow().ToUnixTimeMilliseconds();

    public bool IsPlayer(ulong id) => id >= GameSetup.FirstPlayerId && players.Exists(id);

    public JsonObject? Find(ulong id) => database.Query($"SELECT {Columns} FROM web_users WHERE id = @0", Read, (long)id).FirstOrDefault();

    /// <summary>The user as others may see him.</summary>
    public JsonObject? Look(ulong id) => Find(id) is { } user ? Hide(user) : null;

    /// <summary>The players whom this one has brought; those who have a score for him before all others.</summary>
    public IEnumerable<JsonObject> ReferralsOf(ulong id) => database
        .Query($"SELECT {Columns} FROM web_users WHERE referrer = @0 ORDER BY ref_score > 0 DESC, created LIMIT {MostReferrals}", Read, (long)id)
        .Select(Hide);

    /// <param name="fields">Those that change; the others stay.</param>
    public void Save(ulong id, JsonObject fields, int? score) => database.Execute(
        """
        INSERT INTO web_users (id, record, ref_score, created, updated) VALUES (@0, @1, COALESCE(@2, 0), @3, @3)
        ON CONFLICT (id) DO UPDATE SET record = json_patch(record, @1), ref_score = COALESCE(@2, ref_score), updated = @3
        """,
        (long)id, fields.ToJsonString(), score, Now);

    /// <summary>Only the first counts, and nobody brings himself.</summary>
    public void SetReferrer(ulong id, ulong referrer) => database.Execute(
        "UPDATE web_users SET referrer = @1, updated = @2 WHERE id = @0 AND referrer IS NULL AND id <> @1", (long)id, (long)referrer, Now);

    /// <summary>Whichever of the two has brought the other.</summary>
    public void Part(ulong one, ulong other) => database.Execute(
        "UPDATE web_users SET referrer = NULL, updated = @2 WHERE (id = @0 AND referrer = @1) OR (id = @1 AND referrer = @0)", (long)one, (long)other, Now);

    /// <summary>Takes from the score of somebody whom this player has brought, as far as it goes.</summary>
    public bool TakeScore(ulong referrer, ulong from, int score) => score > 0 && database.Execute(
        "UPDATE web_users SET ref_score = ref_score - @2, taken_score = taken_score + @2, updated = @3 WHERE id = @1 AND referrer = @0 AND ref_score >= @2",
        (long)referrer, (long)from, score, Now) > 0;

    private static JsonObject Hide(JsonObject user)
    {
        Array.ForEach(Private, field => user.Remove(field));
        return user;
    }

    private static JsonObject Read(Microsoft.Data.Sqlite.SqliteDataReader row)
    {
        var user = JsonNode.Parse(row.GetString(1))!.AsObject();
        user["id"] = row.GetString(0);
        user["referrer_id"] = row.IsDBNull(2) ? "" : row.GetString(2);
        user["ref_score"] = row.GetInt32(3);
        user["taken_score"] = row.GetInt32(4);
        user["createdAt"] = row.GetInt64(5);
        user["updatedAt"] = row.GetInt64(6);
        return user;
    }
}
