namespace Velmora.Game;

/// <summary>Leaderboards and tournaments.</summary>
public sealed partial class Account
{
    /// <summary>Own place among all players.</summary>
    public ulong lb_place { get; private set; }

    public uint tournamentSymbols { get; private set; }

    /// <summary>The tournament the player takes part in, or whose reward waits.</summary>
    public int tournament_type { get; private set; }

    public int tournament_id { get; private set; }

    public ulong tournament_place { get; private set; }

    /// <summary>
    /// Place and symbols of the result that waits, once they were told. Whatever comes later belongs to the race that runs by then.
    /// </summary>
    public (ulong Place, uint Symbols)? TournamentResult { get; private set; }

    /// <summary>The result of an earlier tournament has not been collected.</summary>
    public bool HasTournamentResult => tournament_id != 0 && tournament_id != current_tournament_id;

    /// <summary>The tournament that runs now; 0 when none does.</summary>
    public int current_tournament_type { get; private set; }

    public int current_tournament_id { get; private set; }

    /// <summary>Kept by the server for itself.</summary>
    public void set_lb_stars(object? old)
    {
    }

    /// <summary>The place comes with the leaderboard.</summary>
    public void set_lb_place(object? old)
    {
    }

    public void set_t_symbols(object? old) => tournamentSymbols = Property<uint>("t_symbols");

    public void set_t_type(object? old) => tournament_type = Property<ushort>("t_type");

    public void set_t_id(object? old) => tournament_id = Property<ushort>("t_id");

    public void set_tc_type(object? old) => current_tournament_type = Property<ushort>("tc_type");

    public void set_tc_id(object? old) => current_tournament_id = Property<ushort>("tc_id");

    /// <summary>0 asks for the friends' board, 1 for that of all players.</summary>
    public void reqLiderBoard(int type) => baseCall("reqLiderBoard", type);

    public void reqTournamentBoard() => baseCall("reqTournamentBoard");

    public void reqOldTournamentPlaceByID() => baseCall("reqOldTournamentPlaceByID");

    public void reqUseTournamentReward(ulong oldPlace, int tournament_type) => baseCall("reqUseTournamentReward", oldPlace, tournament_type);

    public void onReqFriendsLiderBoard(IReadOnlyList<object?> list) => Net.Event.fireOut(Events.SERVER_ACCOUNT_LEADERBOARDFRIENDS, ReadBoard(list));

    public void onReqGlobalLiderBoard(IReadOnlyList<object?> list, ulong myPlace)
    {
        lb_place = myPlace;
        Net.Event.fireOut(Events.SERVER_ACCOUNT_LEADERBOARDGLOBAL, ReadBoard(list));
    }

    /// <summary>No screen shows this board.</summary>
    public void onReqEventLiderBoard(IReadOnlyList<object?> list)
    {
    }

    public void onReqTournamentBoard(IReadOnlyList<object?> list, ulong TPlace)
    {
        tournament_place = TPlace;
        List<TTournamentLeaderBoardItem> board = [.. list.Records().Select(record => new TTournamentLeaderBoardItem
        {
            user_dbid = record.Get<ulong>("user_dbid"),
            name = record.Get<string>("name"),
            icon = record.Get<string>("icon"),
            symbols = record.Get<uint>("symbols"),
        })];
        Net.Event.fireOut(Events.SERVER_ACCOUNT_LEADERBOARDTOURNAMENT, board);
    }

    public void onReqOldTournamentPlaceByID(ulong oldPlace)
    {
        tournament_place = oldPlace;
        TournamentResult = (oldPlace, tournamentSymbols);
    }

    public void setTournamentResult(ulong place)
    {
        tournament_place = place;
        TournamentResult = (place, tournamentSymbols);
        Net.Event.fireOut(Events.SERVER_ACCOUNT_TOURNAMENT_REWARD);
    }

    /// <summary>The last result has been collected: its place says nothing about the next tournament.</summary>
    public void ForgetTournamentPlace() => tournament_place = 0;

    public void setTournamentStarted() => Net.Event.fireOut(Events.SERVER_ACCOUNT_TOURNAMENT_START, true);

    public void setTournamentFinished() => Net.Event.fireOut(Events.SERVER_ACCOUNT_TOURNAMENT_END, false);

    private static List<TLeaderBoardItem> ReadBoard(IReadOnlyList<object?> list) =>
        [.. list.Records().Select(record => new TLeaderBoardItem
        {
            user_dbid = record.Get<ulong>("user_dbid"),
            name = record.Get<string>("name"),
            icon = record.Get<string>("icon"),
            stars = record.Get<uint>("stars"),
        })];

    public sealed record TLeaderBoardItem
    {
        public ulong user_dbid { get; init; }

        public string name { get; init; } = "";

        public string icon { get; init; } = "";

        public uint stars { get; init; }

        /// <summary>Given by the board's screen.</summary>
        public int rank { get; set; }
    }

    public sealed record TTournamentLeaderBoardItem
    {
        public ulong user_dbid { get; init; }

        public string name { get; init; } = "";

        public string icon { get; init; } = "";

        public uint symbols { get; init; }

        /// <summary>Given by the board's screen.</summary>
        public int rank { get; set; }
    }
}
