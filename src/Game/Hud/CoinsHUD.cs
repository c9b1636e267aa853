namespace Velmora.Game;

/// <summary>The coin counter.</summary>
public sealed class CoinsHUD : HUDElement
{
    public void SetCoins()
    {
    }

    /// <summary>Shows a balance at once.</summary>
    public void SetDirectly(long value)
    {
    }
}
