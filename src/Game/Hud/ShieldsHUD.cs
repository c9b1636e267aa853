namespace Velmora.Game;

/// <summary>The shield icons.</summary>
public sealed class ShieldsHUD : HUDElement
{
    /// <summary>Icons shown now.</summary>
    public int ActiveShieldsCount { get; private set; }

    public void SetShieldsWithDelay() => ActiveShieldsCount = GameManager.account?.shields ?? 0;
}
