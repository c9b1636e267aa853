/*
 * Plays a day's reward that holds several things: a capsule grows and opens, and its coins, spins
 * and potions fly out in turn, each to its own place and on to its counter. SetData comes first,
 * because it stores the reward and creates the capsule that Show then animates. Released decides
 * which elements come out and in what order; SetData and ShowRewards both pair it with the list of
 * places, so the places switched on are the ones flown to. The complete action is either called at
 * the end of ShowRewards or handed to the statues panel.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>A day's capsule: it opens and throws out what it holds, one after the other, statues last.</summary>
public sealed class CalendarDayCapsuleReward : Behaviour
{
    /// <summary>
    /// These three index the lists of rewards and glows, so they have to match the order of those
    /// lists.
    /// </summary>
    private const int Coins = 0;
    private const int Spins = 1;
    private const int Potions = 2;
    private const float CapsuleScale = 0.75f;
    private const float UnitsPerWorldUnit = 100;

    [FromTemplate] private CanvasGroup _canvasGroup = null!;
    [FromTemplate] private RewardStatuesPanel _rewardStatuesPanel = null!;
    [FromTemplate] private Text _coinsAmountText = null!;
    [FromTemplate] private Text _spinsAmountText = null!;
    [FromTemplate] private Text _potionsAmountText = null!;
    [FromTemplate] private Picture _potionImage = null!;
    [FromTemplate] private SceneObject _rewardsStartTransform = null!;
    [FromTemplate] private SceneObject _capsuleSpawnPoint = null!;

    /// <summary>Coins, spins, potions.</summary>
    private List<SceneObject> _commonRewards = [];

    /// <summary>A light behind each of them.</summary>
    private List<SceneObject> _rewardsGlowList = [];

    /// <summary>Where they land, in the order in which they come out.</summary>
    private List<SceneObject> commonRewardsTransformList = [];

    /// <summary>By rarity.</summary>
    private List<Template> _chestPrefabsList = [];

    /// <summary>By the potion's kind.</summary>
    private List<Sprite> _potionSpritesList = [];

    private TReward _reward = null!;
    private GameManager _gameManager = null!;
    private HUDManager? _hudManager;
    private bool _hasCollectionsReward;
    private SceneObject? _capsuleGO;
    private Animator? _currentCapsuleAnimator;
    private Action? _completeAction;

    public void SetData(TReward reward, GameManager gameManger, Action? onComplete)
    {
        (_reward, _gameManager, _hudManager, _completeAction) = (reward, gameManger, gameManger.hudManager, onComplete);
        _rewardStatuesPanel.ResetToDefValues();
        _hasCollectionsReward = CommonGoods.Show(reward, _coinsAmountText, _spinsAmountText, _potionsAmountText, _potionImage, _potionSpritesList);

        // The places stand side by side around the middle.
        foreach (var (place, _) in commonRewardsTransformList.Zip(Released()))
        {
            // Zip stops at the shorter list, so only as many places are switched on as there are
            // things to throw out: coins and spins alone take the first two.
            place.SetActive(true);
        }

        _rewardStatuesPanel.Object.SetActive(_hasCollectionsReward);
        SetCapsuleData();
    }

    /// <summary>Several things that came without a capsule come out of a common one.</summary>
    public void SetCapsuleData()
    {
        // The rarity doubles as the index into the capsule templates, so that list must keep the
        // order of the enum; a subtype outside the range takes entry 0.
        var kind = _reward.subType is >= ERewardSubType.Common and <= ERewardSubType.Mythic ? (int)_reward.subType : 0;
        _capsuleGO = _chestPrefabsList[kind].Instantiate(_capsuleSpawnPoint);
        _capsuleGO.LocalPosition = Vector2.Zero;
        // Starts at nothing so that ShowCapsule can let it grow to its full scale.
        _capsuleGO.LocalScale = Vector2.Zero;
        _currentCapsuleAnimator = _capsuleGO.GetInChildren<Animator>();
    }

    public void Show()
    {
        _canvasGroup.Show(true);
        ShowCapsule();
        StartRoutine(ShowRewards());
    }

    /// <summary>
    /// Needs the capsule from SetCapsuleData. The opening animation starts only when the growing
    /// has ended.
    /// </summary>
    public void ShowCapsule() => Tween.Scale(_capsuleGO!, CapsuleScale, 0.4f).Ease(Ease.OutBack).OnComplete(ShowCapsuleOpenAnimation);

    public void ShowCapsuleOpenAnimation()
    {
        _currentCapsuleAnimator?.SetFlag("OpenAnim", true);
        _currentCapsuleAnimator?.SetTrigger("State");
    }

    public IEnumerator<Wait> ShowRewards()
    {
        // Leaves time for the capsule to grow, which takes 0.4 seconds, and to open before the
        // first thing flies out.
        yield return Wait.Seconds(3);
        _currentCapsuleAnimator?.SetFlag("OpenAnim", false);
        // The place follows the order of the elements, the slot follows their type. With spins
        // before coins, the spins (slot 1) fly to the first place and the coins (slot 0) to the
        // second.
        foreach (var (place, (element, slot)) in commonRewardsTransformList.Zip(Released()))
        {
            _commonRewards[slot].GetOrAdd<CanvasGroup>().Alpha = 1;
            StartRoutine(ShowRewardFlyingAnimation(_commonRewards[slot], place));
            // The flight covers its way at 2.5 per second and so lasts about 0.4 seconds; the glow
            // and the counter therefore start roughly as the reward lands, and the next one leaves
            // after that.
            yield return Wait.Seconds(0.4);
            _rewardsGlowList[slot].SetActive(true);
            ShowRewardFlyToCounters(element.type, element.amount, place);
        }

        if (_hasCollectionsReward)
        {
            // The statues still have to be shown, so the complete action goes to their panel
            // instead of being called here.
            _rewardStatuesPanel.Init(_reward, _gameManager, null, _completeAction);
        }
        else
        {
            _completeAction?.Invoke();
        }
    }

    public IEnumerator<Wait> ShowRewardFlyingAnimation(SceneObject rewardTR, SceneObject finishTR)
    {
        rewardTR.SetParent(finishTR);
        Tween.Scale(rewardTR, 1, 0.4f);
        _currentCapsuleAnimator?.SetTrigger("State");
        var way = new Arc(_rewardsStartTransform.WorldPosition, finishTR.WorldPosition, new Vector2(5 * UnitsPerWorldUnit, 0));
        for (var t = 0f; t < 1;)
        {
            // A frame of 0.02 seconds adds 0.05, which makes about 20 steps. The cap at 1 makes
            // the last step end exactly on the end of the arc.
            t = Math.Min(1, t + (2.5f * Clock.Delta));
            rewardTR.WorldPosition = way.At(t);
            yield return Wait.NextFrame;
        }
    }

    public void ShowRewardFlyToCounters(ERewardElementType rewardType, long rewardAmount, SceneObject startTR) =>
        _hudManager?.SendToCounter(rewardType, rewardAmount, startTR, new Vector2(1, 0), needToChangeOrder: false);

    public void HideEffect()
    {
        // The popup calls this after a plain coin or spin reward too, when no capsule may have
        // been created.
        if (_capsuleGO is { } capsule)
        {
            Tween.Scale(capsule, 0, 0.2f);
        }

        _rewardsGlowList.ForEach(glow => glow.SetActive(false));
    }

    /// <summary>Coins, spins, and all potions as one.</summary>
    private IEnumerable<(TRewardElement Element, int Slot)> Released()
    {
        // Potions share one slot and one text, so only the first potion element is returned:
        // coins, potion, potion gives two entries. Types without a case here are left out.
        var wasPotionShown = false;
        foreach (var element in _reward.elements)
        {
            switch (element.type)
            {
                case ERewardElementType.coins:
                    yield return (element, Coins);
                    break;
                case ERewardElementType.spins:
                    yield return (element, Spins);
                    break;
                case ERewardElementType.helpers_food when !wasPotionShown:
                    wasPotionShown = true;
                    yield return (element, Potions);
                    break;
            }
        }
    }
}
