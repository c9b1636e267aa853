namespace Velmora.Game;

/// <summary>Which network shows a placement's next video.</summary>
public sealed class ADSPlacement(PlacementType placementType)
{
    public PlacementType placementType { get; } = placementType;

    public AdvertisingNetworkType lastNetworkType { get; set; } = AdvertisingNetworkType.guru;

    /// <summary>The network is chosen and stays so until its video was shown.</summary>
    public bool isReadyForShow { get; set; }
}
