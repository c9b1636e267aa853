/*
 * Names popups by fixed numbers, of which 0 is a real popup.
 */
namespace Velmora.Game;

/// <summary>Popups that steps name.</summary>
public enum PopupTypes
{
    VillageShopPopup = 0,
    CompleteLocationPopup = 1,
    ChangeTargetPopup = 2,
    FriendsListPopup = 3,
    InviteFriendsPopup = 4,
    /// <summary>
    /// Means no popup to a checkpoint, which then opens none; a property left unset holds
    /// VillageShopPopup instead.
    /// </summary>
    Default = 5,
    AddFriendsPopup = 6,
    HelperUnlockedPopup = 7,
}
