namespace Velmora.Game;

/// <summary>The attack has hit.</summary>
public sealed class AttackRewardPopup : AttackResultPopup
{
    protected override string Description => "AttackRewardPopup.Desc";

    protected override string Sound => "sfx_coins_fall";

    protected override Account.ShareTrigger Trigger => Account.ShareTrigger.Attack;
}
