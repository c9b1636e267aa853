namespace Velmora.Game;

/// <summary>Always holds: whether there is an offer shows when it is to open.</summary>
public sealed class NeedToShowOffer : Condition
{
    public override bool IsReady() => true;
}
