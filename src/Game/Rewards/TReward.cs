namespace Velmora.Game;

/// <summary>A reward granted by the server.</summary>
public sealed class TReward
{
    public SettingRewardType type { get; init; }

    public ERewardSubType subType { get; init; }

    /// <summary>Already in the amounts; 0 for rewards that came in a list.</summary>
    public long multiplier { get; set; }

    public List<TRewardElement> elements { get; } = [];

    /// <summary>Never sent.</summary>
    public Chest? chest { get; set; }

    public override string ToString() =>
        $"type: {type} || subType: {subType} || multiplier: {multiplier} || elements[0]: {string.Concat(elements.Select(element => element + " || "))}";
}
