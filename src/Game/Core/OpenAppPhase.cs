namespace Velmora.Game;

/// <summary>The start-up.</summary>
public sealed class OpenAppPhase : AppPhaseBase
{
    public override void Close()
    {
    }
}
