namespace Velmora.Services;

/// <summary>The tables of the players' file.</summary>
internal static class Schema
{
    /// <summary>
    /// Each step leads from one form of the file to the next. Players have files of every form there was: never change a step,
    /// add one.
    /// </summary>
    private static readonly string[] Steps =
    [
        // The first files had no number yet, so the tables may be there.
        """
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
        """,

        // The form of the player's state, which the rules number.
        "ALTER TABLE players ADD form INTEGER NOT NULL DEFAULT 1",

        // Payments that brought their goods were marks in the players' states before. Marks can be above what SQLite reads as a
        // whole number, so they are taken as they are written.
        """
        CREATE TABLE payments (mark TEXT PRIMARY KEY, dbid INTEGER NOT NULL REFERENCES players);
        INSERT OR IGNORE INTO payments SELECT state -> fullkey, dbid
            FROM players, json_each(iif(json_valid(state), state, '{}'), '$.PaidMarks');
        """,

        // What the game's clock keeps; see GameClock.
        "CREATE TABLE clock (id INTEGER PRIMARY KEY CHECK (id = 1), latest INTEGER NOT NULL, behind INTEGER NOT NULL, set_right INTEGER NOT NULL)",

        // Logins of other services, codes sent by e-mail, and tokens that end. A token knows how much of its account the device has.
        """
        ALTER TABLE identities ADD revision INTEGER NOT NULL DEFAULT 1;
        ALTER TABLE tokens ADD until INTEGER;
        ALTER TABLE tokens ADD revision INTEGER NOT NULL DEFAULT 0;
        CREATE TABLE links (
            id INTEGER PRIMARY KEY AUTOINCREMENT, identity INTEGER NOT NULL REFERENCES identities,
            type TEXT NOT NULL, person TEXT NOT NULL, name TEXT NOT NULL, UNIQUE (type, person), UNIQUE (identity, type));
        CREATE TABLE link_tokens (
            hash BLOB PRIMARY KEY, type TEXT NOT NULL, person TEXT NOT NULL, name TEXT NOT NULL, until INTEGER NOT NULL);
        CREATE TABLE codes (
            request BLOB PRIMARY KEY, email TEXT NOT NULL, code BLOB NOT NULL, made INTEGER NOT NULL, tries INTEGER NOT NULL DEFAULT 0,
            identity INTEGER REFERENCES identities, link BLOB);
        CREATE INDEX codes_of_email ON codes (email, made);
        """,

        // Who brought whom into the game, and the links by which.
        """
        CREATE TABLE web_users (
            id INTEGER PRIMARY KEY REFERENCES players, record TEXT NOT NULL, referrer INTEGER REFERENCES players,
            ref_score INTEGER NOT NULL, taken_score INTEGER NOT NULL DEFAULT 0, created INTEGER NOT NULL, updated INTEGER NOT NULL);
        CREATE INDEX web_users_of_referrer ON web_users (referrer);
        CREATE TABLE short_links (
            code TEXT PRIMARY KEY, maker INTEGER NOT NULL REFERENCES players, picture TEXT NOT NULL, title TEXT NOT NULL,
            description TEXT NOT NULL, made INTEGER NOT NULL);
        CREATE INDEX short_links_of_maker ON short_links (maker, made);
        CREATE TABLE followed_links (
            maker INTEGER NOT NULL REFERENCES players, guest INTEGER NOT NULL REFERENCES players, PRIMARY KEY (maker, guest));
        """,

        // The token that ends when this one is used for the first time.
        "ALTER TABLE tokens ADD replaces BLOB",

        // Time that really passed.
        """
        ALTER TABLE clock ADD ran_behind INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE clock ADD uptime INTEGER NOT NULL DEFAULT 0;
        """,
    ];

    /// <summary>The form of files that this version writes.</summary>
    public static int Form => Steps.Length;

    /// <summary>Carries a file on to a form; one that is there already stays as it is.</summary>
    public static void Carry(Database database, int form)
    {
        for (var reached = database.Form; reached < form; reached++)
        {
            database.Execute(Steps[reached]);
            database.Execute($"PRAGMA user_version = {reached + 1}");
        }
    }

    /// <summary>Whether a file of the last form has all that it should. Its own description of itself may be spoilt.</summary>
    public static bool Fits(Database database)
    {
        using var model = new Database(":memory:");
        Carry(model, Form);
        return !Columns(model).Except(Columns(database)).Any();

        static List<string> Columns(Database database) => database.Query(
            "SELECT entry.name || '.' || info.name FROM sqlite_master AS entry, pragma_table_info(entry.name) AS info WHERE entry.type = 'table'",
            row => row.GetString(0));
    }
}
