namespace Velmora.Game;

/// <summary>The clock of an island bonus, on its button and in its popup.</summary>
internal static class IslandCountdown
{
    /// <param name="ended">The time is up, perhaps since long: the program may have slept. Not called for a bonus that was settled meanwhile.</param>
    public static IEnumerator<Wait> Run(GameIsland? island, Text label, Action ended)
    {
        while (island is not null && GameManager.account is not null && GameSettings.IslandState is { lastSeenDate: > 0 } state)
        {
            var left = state.lastSeenDate + island.timer - GameSettings.ServerNow;
            if (left <= 0)
            {
                ended();
                yield break;
            }

            label.Value = EventTexts.TimeLeftInDays(left);
            yield return Wait.RealSeconds(1);
        }
    }

    public static void TellTimeIsUp() => Messages.Send(MsgName.SHOW_START_POPUP, PopupType.IslandBonusEnd);
}
