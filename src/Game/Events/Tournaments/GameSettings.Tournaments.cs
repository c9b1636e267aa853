namespace Velmora.Game;

/// <summary>What the schedule and the settings say about tournaments.</summary>
public sealed partial class GameSettings
{
    /// <summary>The tournament that runs for the player; null when none does.</summary>
    public GameTournament? CurrentTournament =>
        GameManager.account is { } account && GetActiveTournament(account.current_tournament_type) is { } running ? TournamentOf(running) : null;

    /// <summary>The tournament event of a type that ends next. It may still lie ahead: the server says when one runs.</summary>
    public GameEvent? GetActiveTournament(int type)
    {
        if (GameManager.account is not { } account)
        {
            return null;
        }

        var now = (long)account.getServerTime();
        return events.Find(entry => entry.type == GameEventType.Tournament
            && entry.end_time > now
            && tournaments.Exists(row => row.type == type && row.event_key == entry.event_key));
    }

    /// <summary>What a place of the player's last tournament earns, also after its end; 0 and all beyond the top share the last row.</summary>
    public UReward? GetURewardByPlace(int place)
    {
        var id = GameManager.account is { tournament_id: not 0 } account ? account.tournament_id : Core.Instance.localStorage?.user?.lastTournamentID;
        var rows = events.Find(entry => entry.id == id && entry.type == GameEventType.Tournament) is { } played
            ? TournamentOf(played)?.reward_id_by_place
            : null;
        var wanted = place == 0 ? GameTournament.BeyondTheTop : place;
        return (rows?.Find(row => row.place == wanted) ?? rows?.LastOrDefault())?.ureward;
    }

    /// <summary>How many boxes of the running tournament an amount of symbols reaches.</summary>
    public int GetClaimedBoxesCount(uint symbols) =>
        1 + (CurrentTournament?.main_progress_reward.FindLastIndex(box => box.amount <= symbols) ?? -1);

    /// <summary>Where the stretch of the progress bar that the symbols have come to begins, then where each of its boxes stands.</summary>
    public List<int> GetTournamentSegment(uint symbols)
    {
        var boxes = CurrentTournament?.main_progress_reward ?? [];
        var stretch = Stretch(boxes, symbols);
        if (stretch.Count == 0)
        {
            return [];
        }

        var start = boxes.FindLast(box => box.segment == stretch[0].segment - 1)?.amount ?? 0;
        return [start, .. stretch.Select(box => box.amount)];
    }

    /// <summary>What the boxes of that stretch hold.</summary>
    public List<UReward> GetTournamentSegmentReward(uint symbols) =>
        [.. Stretch(CurrentTournament?.main_progress_reward ?? [], symbols).Select(box => box.ureward)];

    /// <summary>What the running tournament's last box holds.</summary>
    public UReward? GetLastTournamentReward()
    {
        if (CurrentTournament is { } tournament)
        {
            return tournament.main_progress_reward.LastOrDefault()?.ureward;
        }

        Log.Error("GetLastTournamentReward() => Active tournament == null");
        return null;
    }

    private static List<TournamentSlider> Stretch(List<TournamentSlider> boxes, uint symbols) =>
        (boxes.Find(box => box.amount > symbols) ?? boxes.LastOrDefault()) is { } next ? boxes.FindAll(box => box.segment == next.segment) : [];

    private GameTournament? TournamentOf(GameEvent entry) => tournaments.Find(row => row.event_key == entry.event_key);
}
