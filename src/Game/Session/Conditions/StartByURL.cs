namespace Velmora.Game;

/// <summary>Never holds: no start by a link opens popups.</summary>
public sealed class StartByURL : Condition
{
    public override bool IsReady() => false;
}
