namespace Velmora.Game;

/// <summary>The crew's gift waits: what somebody has paid for and not taken comes back in it.</summary>
public sealed class SupportGift : Condition
{
    public override bool IsReady() => GameManager.account?.supportGifts.Count > 0;
}
