namespace Velmora.Game;

/// <summary>The "+N" that pops up beside a counter.</summary>
public sealed class HUDIndicators : Behaviour
{
    public void ShowShieldSubtractionIndicator(int value, float delay)
    {
    }
}
