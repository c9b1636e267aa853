/*
 * Presents the reward popup of a strike that hit, with the struck building's own picture in it.
 */
namespace Velmora.Game;

/// <summary>The attack has hit.</summary>
public sealed class AttackRewardPopup : AttackResultPopup
{
    /// <summary>Shows what the player has struck.</summary>
    [FromTemplate] private Picture ruin = null!;

    protected override string Description => "AttackRewardPopup.Desc";

    protected override string Sound => "sfx_coins_fall";

    protected override Account.ShareTrigger Trigger => Account.ShareTrigger.Attack;

    public override void Open()
    {
        // Taken before the base opens; with no location or no sprite, the template's picture
        // stays.
        ruin.Sprite = gameManager!.windowsManager!.attakView?.locationController?.AttackedBuilding.Look ?? ruin.Sprite;
        base.Open();
    }
}
