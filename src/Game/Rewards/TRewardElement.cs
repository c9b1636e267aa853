namespace Velmora.Game;

/// <summary>One part of a reward. What the ids name depends on the type.</summary>
public sealed record TRewardElement
{
    public ERewardElementType type { get; init; }

    /// <summary>A potion's kind, or a statue's pack.</summary>
    public int id1 { get; init; }

    /// <summary>A statue within its pack, or a section of the fuel bar.</summary>
    public int id2 { get; init; }

    public long amount { get; init; }

    public override string ToString() => $"type: {type} | id1:{id1} | id2: {id2} | amount: {amount}";
}
