namespace Velmora.Game;

/// <summary>The store.</summary>
public sealed class StorePopup : Window
{
    protected override bool IsReported => false;
}
