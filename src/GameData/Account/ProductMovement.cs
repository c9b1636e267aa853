namespace Velmora.GameData;

/// <summary>What the server says came or went, in its reports to analytics.</summary>
public enum AnalyticsProductType
{
    Potion = 0,
    Fuelbar = 1,
    Shield = 2,
    Coins = 3,
}

/// <summary>What caused it.</summary>
public enum AnalyticsTrigger
{
    Fuelbar = 0,
    Multiplier = 1,
    Multiplier2 = 2,
    Multiplier3 = 3,
    Multiplier4 = 4,
    Helper = 5,
    Location = 6,
}

/// <summary>Where it happened.</summary>
public enum AnalyticsTriggerSource
{
    Mainscene = 0,
    Spin = 1,
    Attack = 2,
    Potion = 3,
}
