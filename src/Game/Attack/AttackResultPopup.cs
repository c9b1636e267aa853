/*
 * Supplies attack popups with the enemy's name, empty if there is none, and the post to share.
 */
namespace Velmora.Game;

/// <summary>The end of an attack.</summary>
public abstract class AttackResultPopup : StrikeResultPopup
{
    protected override string TargetName => GameManager.account!.lastSpinResult.enemy?.user_info.name ?? "";

    protected override (string Key, string Picture) Post => ("Share.2FBPostDetails", "attack/attack_share");
}
