namespace Velmora.Game;

/// <summary>Only the statues of a gift. Each call adds to those of the one before.</summary>
public sealed class RewardStatuesPanel : RewardPanelController
{
    [FromTemplate] private SceneObject _rootForCardStart = null!;

    public override void Init(TReward reward, GameManager gm, Animator? capsuleAnimator, Action? onComplete)
    {
        _rewardsList.AddRange(reward.elements.Where(element => element.type == ERewardElementType.collections_card));
        cardStartTransform = _rootForCardStart;
        base.Init(reward, gm, capsuleAnimator, onComplete);
    }
}
