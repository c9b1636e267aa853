namespace Velmora.Game;

/// <summary>The time that an offer has left, told once a second.</summary>
internal static class OfferCountdown
{
    /// <summary>Null when the session is over.</summary>
    private static long? Now => (long?)GameManager.account?.getServerTime();

    /// <summary>An offer without an end in sight, as the last regular one, tells nothing.</summary>
    /// <param name="show">Gets the seconds left.</param>
    /// <param name="isOver">The offer has just ended.</param>
    public static IEnumerator<Wait> Run(SpecialOffer offer, Action<int> show, Action isOver)
    {
        var end = GameManager.gameSettings?.GetEnd(offer);
        if (end <= Now)
        {
            yield break;
        }

        while (end - Now is > 0 and var left)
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
