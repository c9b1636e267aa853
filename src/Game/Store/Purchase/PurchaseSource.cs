/*
 * Tells Buy where a purchase began; SpecialOfferPopup passes MainScene.
 */
namespace Velmora.Game;

public enum PurchaseSource
{
    Bank = 0,
    MainScene = 1,
}
