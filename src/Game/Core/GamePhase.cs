namespace Velmora.Game;

/// <summary>The logged-in game.</summary>
public sealed class GamePhase : AppPhaseBase
{
    public bool IsLogedInToGameServer() => false;

    public bool IsReconnectToBaseServer() => false;

    public override void Close()
    {
    }
}
