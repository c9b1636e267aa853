namespace Velmora.Game;

/// <summary>Somebody has brought the player, who has not been told so yet.</summary>
public sealed class Refferals : Condition
{
    public override bool IsReady() => Core.Instance.referrerId.Length > 0;
}
