/*
 * Keeps players, the proofs that lead to them and their used payments in tables of the shared
 * Database, which locks each call. A new player starts with Create, which leaves the state empty
 * until the first Save, and Bind ties a proof to the id so that Find leads back to it. Save writes
 * states, payments and clock marks in one transaction. Ids are ulong outside and cast to long for
 * SQLite.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Velmora.Services;

/// <summary>Players, and the ways they prove who they are.</summary>
/// <param name="clock">Kept with the players: what a time has brought them, it brings once.</param>
/// <param name="form">The form in which the rules write states; see <see cref="IPlayerStates"/>.</param>
internal sealed class PlayerStore(Database database, int form, GameClock clock) : IPlayerStore
{
    public static GameClock.Marks LoadClock(Database database) =>
        database.Query(
            "SELECT latest, behind, set_right, ran_behind, uptime FROM clock",
            row => new GameClock.Marks(row.GetInt64(0), row.GetInt64(1), row.GetInt64(2), row.GetInt64(3), row.GetInt64(4))).FirstOrDefault();

    /// <summary>
    /// Null has two meanings here: no such player, or one whom Create made and Save has not yet
    /// reached. Exists tells them apart.
    /// </summary>
    public string? Load(ulong dbid) =>
        database.Query("SELECT state FROM players WHERE dbid = @0", row => row.IsDBNull(0) ? null : row.GetString(0), (long)dbid)
            .FirstOrDefault();

    public IReadOnlyList<ulong> First(int count) => database.Query(
        "SELECT dbid FROM players WHERE dbid >= @0 ORDER BY dbid LIMIT @1",
        row => (ulong)row.GetInt64(0),
        (long)GameSetup.FirstPlayerId,
        count);

    public bool IsUsed(string payment) => database.Query("SELECT 1 FROM payments WHERE mark = @0", _ => true, Mark(payment)).Count > 0;

    /// <summary>Whether a registered account has ever played this player.</summary>
    public bool IsRegistered(ulong dbid) =>
        database.Query("SELECT 1 FROM players WHERE dbid = @0 AND registered = 1", _ => true, (long)dbid).Count > 0;

    /// <summary>
    /// States and clock marks commit together, so a failure midway can't leave a state without the
    /// time that brought it.
    /// </summary>
    public void Save(IReadOnlyCollection<PlayerState> changes, IReadOnlyCollection<ulong> registered) => database.Transact(() =>
    {
        foreach (var change in changes)
        {
            // An existing row keeps its created and registered values; only state and form are
            // replaced. The row must be there before the payments below, which refer to it.
            database.Execute(
                """
                INSERT INTO players (dbid, created, registered, state, form) VALUES (@0, @1, 0, @2, @3)
                ON CONFLICT (dbid) DO UPDATE SET state = excluded.state, form = excluded.form
                """,
                (long)change.DbId,
                clock.GetUtcNow().ToUnixTimeSeconds(),
                change.State,
                form);
            if (change.IsForsaken)
            {
                // Only the proofs go. The player's row stays, so Create still counts its id as
                // taken.
                database.Execute("DELETE FROM bindings WHERE dbid = @0", (long)change.DbId);
            }

            foreach (var payment in change.Payments)
            {
                // A mark seen before stays with the player who had it first.
                database.Execute("INSERT OR IGNORE INTO payments (mark, dbid) VALUES (@0, @1)", Mark(payment), (long)change.DbId);
            }
        }

        // Runs after the states, since an UPDATE passes over a player whose row the loop above has
        // yet to insert.
        foreach (var dbid in registered)
        {
            database.Execute("UPDATE players SET registered = 1 WHERE dbid = @0", (long)dbid);
        }

        var marks = clock.Kept;
        database.Execute(
            "INSERT OR REPLACE INTO clock (id, latest, behind, set_right, ran_behind, uptime) VALUES (1, @0, @1, @2, @3, @4)",
            marks.Latest,
            marks.BehindSince,
            marks.RightSince,
            marks.RanBehind,
            marks.Uptime);
        return changes.Count;
    });

    /// <summary>
    /// The cast to a nullable id makes an unknown proof give null instead of 0.
    /// </summary>
    public ulong? Find(LoginProof proof) =>
        database.Query(
            "SELECT dbid FROM bindings WHERE kind = @0 AND id = @1",
            row => (ulong?)row.GetInt64(0),
            proof.Kind,
            proof.Id).FirstOrDefault();

    /// <summary>The proof of a kind that leads to a player.</summary>
    public LoginProof? FindProof(ulong dbid, string kind) =>
        database.Query("SELECT id FROM bindings WHERE dbid = @0 AND kind = @1", row => new LoginProof(kind, row.GetString(0)), (long)dbid, kind).FirstOrDefault();

    public bool Exists(ulong dbid) =>
        database.Query("SELECT 1 FROM players WHERE dbid = @0", _ => true, (long)dbid).Count > 0;

    /// <summary>
    /// One statement both picks and takes the id. With 250 as the highest dbid and a lower first
    /// id, it gives 251; an empty table gives FirstPlayerId.
    /// </summary>
    public ulong Create() => database.Query(
        """
        INSERT INTO players (dbid, created, registered)
        SELECT MAX(@0, COALESCE(MAX(dbid) + 1, 0)), @1, 0 FROM players RETURNING dbid
        """,
        row => (ulong)row.GetInt64(0),
        (long)GameSetup.FirstPlayerId,
        clock.GetUtcNow().ToUnixTimeSeconds()).Single();

    /// <summary>
    /// Kind and id are the primary key, so a proof already bound throws; Unbind it first.
    /// </summary>
    public void Bind(LoginProof proof, ulong dbid) =>
        database.Execute("INSERT INTO bindings (kind, id, dbid) VALUES (@0, @1, @2)", proof.Kind, proof.Id, (long)dbid);

    public void Unbind(LoginProof proof) => database.Execute("DELETE FROM bindings WHERE kind = @0 AND id = @1", proof.Kind, proof.Id);

    /// <summary>
    /// A Save inside the work joins this transaction and commits with it.
    /// </summary>
    public T Transact<T>(Func<T> work) => database.Transact(work);

    /// <summary>Payments are texts of any length, from the client; this is what is kept of them.</summary>
    public static string Mark(string payment) =>
        BitConverter.ToUInt64(SHA256.HashData(Encoding.UTF8.GetBytes(payment))).ToString(CultureInfo.InvariantCulture);
}
