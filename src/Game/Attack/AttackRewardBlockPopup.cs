namespace Velmora.Game;

/// <summary>A shield or a helper has stopped the attack.</summary>
public sealed class AttackRewardBlockPopup : AttackResultPopup
{
    protected override string Description => "AttackRewardBlockPopup.Desc";

    protected override string Sound => "sfx_shield_and_coins";

    protected override Account.ShareTrigger Trigger => Account.ShareTrigger.AttackWithSheet;
}
