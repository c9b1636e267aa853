namespace Velmora.Game;

/// <summary>Deals the backs of the cards; the cards themselves take their places afterwards.</summary>
public sealed class ADSCardsAnimation : Behaviour
{
    private const double Seconds = 0.75;

    public void Play(Action dealt)
    {
        Object.SetActive(true);
        AudioController.Instance?.PlayOneShot("cards_riffle_sfx");
        After(Seconds, () =>
        {
            Object.SetActive(false);
            dealt();
        });
    }
}
