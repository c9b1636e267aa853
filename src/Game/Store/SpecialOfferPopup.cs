namespace Velmora.Game;

/// <summary>A special offer over the game.</summary>
public class SpecialOfferPopup : Popup
{
    public SpecialOffer? product_data { get; private set; }

    public void SetOfferData(SpecialOffer offer) => product_data = offer;
}
