namespace Velmora.Game;

/// <summary>A special offer's button on the slot screen.</summary>
public sealed class SpecialOfferIcon : Behaviour
{
    public int type { get; set; }

    public List<SpecialOffer>? offersList { get; set; }

    public GameManager? gameManager { get; set; }

    public void Show() => Object.SetActive(true);

    public void Hide() => Object.SetActive(false);
}
