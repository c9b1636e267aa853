/*
 * Presents a reward that comes out of an animated box. SetData puts the pieces back to their start
 * and fills the texts; Open plays the box and starts ShowRewards, which brings each common good to
 * its place, sends it to its counter, and ends with the statues, if there are some, and the button
 * group. Close is ignored until that group is active. Layout and show both pair the Common query
 * with the list of places, so they agree on order and number.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// The big rewards of live events: a gift box opens, its goods come out one by one and fly on to their counters, statues follow as cards.
/// </summary>
public sealed class GiftRewardPopup : Popup
{
    /// <summary>
    /// These three index commonRewards and _rewardsGlowList, whose order must match.
    /// </summary>
    private const int Coins = 0;
    private const int Spins = 1;
    private const int Potions = 2;

    private const float FlySeconds = 0.35f;
    private const float Dimming = 0.75f;

    [FromTemplate] private SceneObject textGroup = null!;
    [FromTemplate] private RewardStatuesPanel rewardStatuesPanel = null!;
    [FromTemplate] private Text _titleText = null!;
    [FromTemplate] private Text _coinsAmountText = null!;
    [FromTemplate] private Text _spinsAmountText = null!;
    [FromTemplate] private Text _potionsAmountText = null!;
    [FromTemplate] private Picture _potionImage = null!;
    [FromTemplate] private SceneObject _giftAnimation = null!;
    [FromTemplate] private Animator _giftAnimationSkeleton = null!;
    [FromTemplate] private SceneObject _rewardsStartTransform = null!;
    [FromTemplate] private Visual _backgroundImage = null!;

    /// <summary>Coins, spins, potions.</summary>
    private SceneObject[] commonRewards = [];

    /// <summary>A light behind each of them.</summary>
    private SceneObject[] _rewardsGlowList = [];

    /// <summary>Where they land, one place for each that comes out.</summary>
    private SceneObject[] commonRewardsTransformList = [];

    /// <summary>By the potion's kind.</summary>
    private List<Sprite> _potionSpritesList = [];

    private TReward? _reward;
    private int _giftTypeIndex;
    private bool _hasCollectionsReward;
    private HUDManager? _hudManager;
    private Action? _completeAction;

    /// <summary>
    /// Evaluated anew at each use, so it follows the current _reward in the reward's own order.
    /// Elements may share a piece: coins and two kinds of potion give 0, 2, 2.
    /// </summary>
    private IEnumerable<(TRewardElement Element, int Piece)> Common =>
        from element in _reward?.elements ?? []
        where element.type is ERewardElementType.coins or ERewardElementType.spins or ERewardElementType.helpers_food
        select (element, element.type switch { ERewardElementType.coins => Coins, ERewardElementType.spins => Spins, _ => Potions });

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        if (data is not GiftRewardData given)
        {
            return;
        }

        _hudManager = gameManager?.hudManager;
        (_reward, _completeAction) = (given.reward, given.onComplete);
        SetGiftTypeIndex(given.giftTypeIndex);
        textGroup.SetActive(false);
        rewardStatuesPanel.ResetToDefValues();
        // Lays out the places from Common, so _reward must be set by now.
        ResetRewards();
        _backgroundImage.Color = _backgroundImage.Color.WithAlpha(0);
        // The result decides whether ShowRewards hands over to the statues panel or goes straight
        // to the button.
        _hasCollectionsReward = CommonGoods.Show(given.reward, _coinsAmountText, _spinsAmountText, _potionsAmountText, _potionImage, _potionSpritesList);
        rewardStatuesPanel.Object.SetActive(_hasCollectionsReward);
        if (given.isTournament)
        {
            SetTournamentTitle();
        }
    }

    public void SetGiftTypeIndex(int index) => _giftTypeIndex = index;

    public override void Open()
    {
        base.Open();
        _giftAnimation.SetActive(true);
        // The index counts from 0, the animation names from 1: index 0 plays Gift_1_2, index 3
        // plays Gift_4_2.
        _giftAnimationSkeleton.Play($"Gift_{_giftTypeIndex + 1}_2");
        ShowBackgroundSmoothly();
        StartRoutine(ShowRewards());
    }

    public void ShowBackgroundSmoothly() => Tween.Fade(_backgroundImage, Dimming, FlySeconds);

    /// <summary>Its button, which comes last.</summary>
    public override void Close()
    {
        // The group becomes active only in ShowCompleteButton, so a close during the show does
        // nothing, and the completion action can't run early.
        if (!IsOpen || !textGroup.ActiveSelf)
        {
            return;
        }

        Close(null);

        // Coins whose flight found no counter are counted now.
        RewardCoins.Count(gameManager);
        Array.ForEach(_rewardsGlowList, glow => glow.SetActive(false));

        // Taken away first: another gift may follow, and needs the place.
        DestroyPopup();
        _completeAction?.Invoke();
    }

    private void SetTournamentTitle()
    {
        // Without an account or a matching tournament the title keeps its present text.
        if (GameManager.account is { } account
            && Core.Instance.resourceManager.TournamentsData?.GetTournamentByType(account.current_tournament_type) is { } tournament)
        {
            _titleText.Value = Stage.Texts.Get(tournament.tournamentNameKey);
        }
    }

    private void ResetRewards()
    {
        // An earlier show leaves the pieces parented to their places, visible and at full size, so
        // each goes back to the box.
        foreach (var piece in commonRewards)
        {
            piece.SetParent(_rewardsStartTransform);
            piece.LocalPosition = Vector2.Zero;
            piece.LocalScale = Vector2.Zero;
            piece.GetOrAdd<CanvasGroup>().Alpha = 0;
        }

        // Side by side around the middle. A second kind of potion comes to the place of the first.
        var columns = Common.Select(shown => shown.Piece).Distinct().ToList();
        // Columns are centred: three distinct pieces get the factors -1, 0 and 1, two get -0.5 and
        // 0.5, each times the place's width. Zip ends with the shorter list, so an element beyond
        // the last place is neither laid out nor shown.
        foreach (var (place, (_, piece)) in commonRewardsTransformList.Zip(Common))
        {
            place.AnchoredPosition = new Vector2((columns.IndexOf(piece) - ((columns.Count - 1) / 2f)) * place.Size.X, place.AnchoredPosition.Y);
        }
    }

    /// <summary>
    /// Each good takes 0.35 seconds after the first 2, so three are out after about 3.05. The
    /// amount goes to the counter only once the piece has landed, because the flight starts from
    /// its place.
    /// </summary>
    private IEnumerator<Wait> ShowRewards()
    {
        yield return Wait.Seconds(2);
        foreach (var (place, (element, piece)) in commonRewardsTransformList.Zip(Common))
        {
            commonRewards[piece].GetOrAdd<CanvasGroup>().Alpha = 1;
            ShowRewardFlyingAnimation(commonRewards[piece], place);
            yield return Wait.Seconds(FlySeconds);
            _rewardsGlowList[piece].SetActive(true);
            _hudManager?.SendToCounter(element.type, element.amount, place, new Vector2(1, 0), needToChangeOrder: true);
        }

        // The panel gets ShowCompleteButton as its callback; without statues nobody else would
        // call it, so the other branch does.
        if (_hasCollectionsReward && _reward is not null && gameManager is not null)
        {
            rewardStatuesPanel.Init(_reward, gameManager, null, ShowCompleteButton);
        }
        else
        {
            ShowCompleteButton();
        }
    }

    private static void ShowRewardFlyingAnimation(SceneObject piece, SceneObject place)
    {
        // Parented first, so that local zero means the place's own origin. Both tweens last as
        // long as ShowRewards waits before it lights the glow.
        piece.SetParent(place);
        Tween.Scale(piece, 1, FlySeconds).Ease(Ease.OutBack);
        Tween.MoveLocal(piece, Vector2.Zero, FlySeconds).Ease(Ease.OutCubic);
    }

    private void ShowCompleteButton()
    {
        // This also unlocks Close, which checks the group's active state.
        textGroup.SetActive(true);
        textGroup.LocalScale = Vector2.Zero;
        Tween.Scale(textGroup, 1, 0.25f).Ease(Ease.OutBack);
    }
}
