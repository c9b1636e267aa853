/*
 * Hands the base panel its card list and the place where the cards start, both set before
 * base.Init runs.
 */
namespace Velmora.Game;

/// <summary>The contents of a capsule.</summary>
public sealed class RewardPopupPanel : RewardPanelController
{
    [FromTemplate] public SceneObject _rootForCardStart_Big { get; set; } = null!;

    [FromTemplate] public SceneObject _rootForCardStart_Small { get; set; } = null!;

    protected override double SecondsToStart => 3;

    public override void Init(TReward reward, GameManager gm, Animator? capsuleAnimator, Action? onComplete)
    {
        _rewardsList = [.. reward.elements];
        // Common to Epic start from the small root; a subtype outside that range gets the big one.
        cardStartTransform = reward.subType is >= ERewardSubType.Common and <= ERewardSubType.Epic ? _rootForCardStart_Small : _rootForCardStart_Big;
        base.Init(reward, gm, capsuleAnimator, onComplete);
    }
}
