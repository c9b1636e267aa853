namespace Velmora.Game;

/// <summary>The stars counter.</summary>
public sealed class StarsHUD : HUDElement
{
    public void UpdateStars()
    {
    }
}
