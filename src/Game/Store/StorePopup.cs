namespace Velmora.Game;

/// <summary>The store.</summary>
public sealed class StorePopup : Window
{
    public List<ScrollView> scrolls { get; set; } = [];

    /// <summary>Lies over the store while the player chooses how much to buy.</summary>
    public CanvasGroup? buyMultipleItems { get; set; }

    /// <summary>No panel lies over the store.</summary>
    public bool isCanSwap => buyMultipleItems is not { Alpha: > 0 };

    /// <summary>What is sold to a player without spins.</summary>
    public StoreOffer? FirstSpinsOffer => null;

    protected override bool IsReported => false;

    public void SetScrollsEnabled(bool enabled) => scrolls.ForEach(scroll => scroll.Enabled = enabled);
}
