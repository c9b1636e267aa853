namespace Velmora.Game;

/// <summary>The time that an offer has left, told once a second.</summary>
internal static class OfferCountdown
{
    /// <summary>An offer without an end in sight, as the last regular one, tells nothing.</summary>
    /// <param name="show">Gets the seconds left.</param>
    /// <param name="isOver">The offer has just ended.</param>
    public static IEnumerator<Wait> Run(SpecialOffer offer, Action<int> show, Action isOver)
    {
        if (GameManager.account is not { } account)
        {
            yield break;
        }

        var start = (long)account.getServerTime();
        var end = GameManager.gameSettings?.GetEnd(offer) ?? start;
        if (end < start)
        {
            yield break;
        }

        while (GameManager.account is { } player && end - (long)player.getServerTime() is > 0 and var left)
        {
            show((int)Math.Min(left, int.MaxValue));
            yield return Wait.RealSeconds(1);
        }

        // Whoever asked may still be opening.
        yield return Wait.NextFrame;
        if (GameManager.account is not null)
        {
            isOver();
        }
    }
}
