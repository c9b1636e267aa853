namespace Velmora.Game;

/// <summary>Names the kind of a capsule's template.</summary>
public sealed class RewardChest : Behaviour
{
    public Picture? CapImage { get; set; }

    public ERewardSubType RewardType { get; set; }
}
