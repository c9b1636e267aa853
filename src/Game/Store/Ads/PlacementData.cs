namespace Velmora.Game;

/// <summary>How one kind of advert was shown to the player so far.</summary>
public sealed record PlacementData
{
    public int id { get; set; }

    public PlacementType placementType { get; set; }

    public AdvertisingNetworkType networkType { get; set; }

    public UserTrafficType trafficType { get; set; }

    public UserPayerType userType { get; set; }

    /// <summary>Server time in Unix seconds.</summary>
    public int nextShowTime { get; set; }

    public int impressionsNumber { get; set; }
}
