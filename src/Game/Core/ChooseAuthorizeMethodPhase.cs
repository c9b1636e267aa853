namespace Velmora.Game;

/// <summary>Lets the player choose how to sign in.</summary>
public sealed class ChooseAuthorizeMethodPhase : AppPhaseBase
{
    public override void Close()
    {
    }
}
