namespace Velmora.Game;

/// <summary>The time left of the running tournament, once a second of real time.</summary>
internal static class TournamentCountdown
{
    /// <param name="margin">Seconds before the end at which it counts as over.</param>
    /// <param name="over">Also called when no tournament runs.</param>
    public static IEnumerator<Wait> Run(Text label, int margin, Action over)
    {
        var end = GameManager.account is { } player ? GameManager.gameSettings?.GetActiveTournament(player.current_tournament_type)?.end_time : null;
        while (end is { } time && GameManager.account is { } account)
        {
            var left = (int)(time - (long)account.getServerTime());
            if (left <= margin)
            {
                break;
            }

            label.Value = EventTexts.TimeLeftInDays(left);
            yield return Wait.RealSeconds(1);
        }

        // Whoever starts the countdown while it is being made cannot leave yet.
        yield return Wait.NextFrame;
        over();
    }
}
