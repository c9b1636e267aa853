namespace Velmora.Game;

/// <summary>The shortened start-up before a new login.</summary>
public sealed class ValidateSettingsPhase : AppPhaseBase
{
    public override void Close()
    {
    }
}
