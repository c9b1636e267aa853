/*
 * Takes its offer from SpinsPopupData and tells the hints manager how the popup ends: a click away
 * may bring the extra spin pointer, a purchase clears the current hint.
 */
namespace Velmora.Game;

/// <summary>Opens by itself when the spins run low.</summary>
public sealed class SpecialOfferSpinsPopup : SpecialOfferPopup
{
    private GameHintsManager? Hints => gameManager?.windowsManager?.gameHintsManager;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        if (data is SpinsPopupData { offer: { } offer })
        {
            SetOfferData(offer);
        }
    }

    public override void CloseByClick()
    {
        Hints?.TryShowExtraSpinPointer();
        base.CloseByClick();
    }

    protected override void OnOfferBuyed(bool isSucces)
    {
        // Clears the hint even when this popup is closed, since only the base checks IsOpen.
        if (isSucces)
        {
            Hints?.SetCurrentHintToNone();
        }

        base.OnOfferBuyed(isSucces);
    }
}
