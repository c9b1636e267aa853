namespace Velmora.Game;

/// <summary>One part of a reward. What the ids name depends on the type.</summary>
public sealed record TRewardElement
{
    public ERewardElementType type { get; init; }

    public int id1 { get; init; }

    public int id2 { get; init; }

    public long amount { get; init; }
}
