namespace Velmora.Game;

/// <summary>Shows why the session ended.</summary>
public sealed class DisconnectPhase : AppPhaseBase
{
    public override void Close()
    {
    }
}
