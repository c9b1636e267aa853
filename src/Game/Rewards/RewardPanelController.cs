using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// Lays out what a capsule or gift holds: one card after another flies to its place. From four cards on the row moves by arrows and
/// swipes.
/// </summary>
public abstract partial class RewardPanelController : Behaviour, IPointerDown, IPointerUp
{
    /// <summary>Width of a card and the room beside it.</summary>
    private const float CardStep = 315;

    private const float DeadZonePart = 0.05f;

    private GameManager _gameManager = null!;
    private int _cardsCount;
    private int _arrivedCardsCount;
    private int _positionCounter;
    private bool _isMoveNow;
    private bool _canSwipe;
    private Animator? _capsuleAnimator;
    private Action? _completeAction;

    private Vector2? _startPosition;

    public Sprite? SpriteForCoinsReward { get; set; }

    public Sprite? SpriteForSpinsReward { get; set; }

    /// <summary>By the potion's kind.</summary>
    public List<Sprite> SpritesForFoodReward { get; set; } = [];

    /// <summary>Where the cards come from.</summary>
    public SceneObject cardStartTransform { get; set; } = null!;

    [FromTemplate] public SceneObject _leftButton { get; set; } = null!;

    [FromTemplate] public SceneObject _rightButton { get; set; } = null!;

    /// <summary>The reward popup was handed over.</summary>
    public bool isPopupGeted { get; private set; }

    /// <summary>Statue cards made since the row last moved.</summary>
    public List<CollectionsRewardCard> statuesCard { get; } = [];

    /// <summary>A wide window has room for the whole row, which then stands still in its middle.</summary>
    private bool IsAllInSight => _cardsCount <= 3 || _cardsCount * CardStep < Object.Parent!.Size.X;

    protected List<TRewardElement> _rewardsList { get; set; } = [];

    /// <summary>The capsule needs this long to open.</summary>
    protected virtual double SecondsToStart => 0;

    public virtual void Init(TReward reward, GameManager gm, Animator? capsuleAnimator, Action? onComplete)
    {
        Messages.Subscribe(MsgName.RETURN_GAME_POPUP, this, ReturnPopup);
        (_gameManager, _capsuleAnimator, _completeAction) = (gm, capsuleAnimator, onComplete);
        _cardsCount = _rewardsList.Count;
        SetStartSettings();
        StartRoutine(ShowCards());
    }

    public void ReturnPopup(Popup popup)
    {
        if (popup is RewardPopup)
        {
            isPopupGeted = true;
            Messages.Unsubscribe(MsgName.RETURN_GAME_POPUP, ReturnPopup);
        }
    }

    /// <summary>For the host, before it shows something new.</summary>
    public virtual void ResetToDefValues()
    {
        StopAllRoutines();
        foreach (var holder in new[] { _cardsRoot, _positionForOneCard }.Concat(_positionsForTwoCards).Concat(_positionsForThreeCards))
        {
            foreach (var child in holder.Children.ToArray())
            {
                child.Destroy();
            }
        }

        ScrollTo(0);
    }

    public void SetCoins() => RewardCoins.Count(_gameManager);

    public void ClickOnRightButton() => Step(1);

    public void ClickOnLeftButton() => Step(-1);

    public void CheckPositions()
    {
        _leftButton.SetActive(!IsAllInSight && _positionCounter > 0);
        _rightButton.SetActive(!IsAllInSight && _positionCounter < _cardsCount - 3);
    }

    public void OnPointerDown(PointerEvent pointer) => _startPosition = pointer.Position;

    /// <summary>A sideways stroke moves the row by one card.</summary>
    public void OnPointerUp(PointerEvent pointer)
    {
        if (_startPosition is not { } start)
        {
            return;
        }

        _startPosition = null;
        var stroke = pointer.Position - start;
        if (!_canSwipe || Math.Abs(stroke.Y) > Math.Abs(stroke.X) || Math.Abs(stroke.X) <= DeadZonePart * Object.Size.X)
        {
            return;
        }

        Step(stroke.X > 0 ? -1 : 1);
    }

    private void SetStartSettings()
    {
        (_arrivedCardsCount, _positionCounter, _isMoveNow, _canSwipe) = (0, 0, false, false);
        statuesCard.Clear();
        _leftButton.SetActive(false);
        _rightButton.SetActive(false);
    }

    private void Step(int by)
    {
        var next = _positionCounter + by;
        if (_isMoveNow || IsAllInSight || next < 0 || next > _cardsCount - 3)
        {
            return;
        }

        _isMoveNow = true;
        _positionCounter = next;
        AudioController.Instance?.PlayOneShot("sfx_swipe_windows");
        ScrollWithin(0.15f, _scrollRect.NormalizedPosition.X, (float)next / (_cardsCount - 3));
        CheckPositions();
    }

    private void MoveToStart() => ScrollWithin(0.4f, _scrollRect.NormalizedPosition.X, IsAllInSight ? 0.5f : 0);

    private void ScrollWithin(float seconds, float from, float to) =>
        Tween.Value(_cardsRoot, from, to, seconds, ScrollTo).Ease(Ease.OutCubic).OnComplete(CompleteMovement);

    private void ScrollTo(float position) => _scrollRect.NormalizedPosition = new Vector2(position, 1);

    private void CompleteMovement()
    {
        _isMoveNow = false;
        statuesCard.Clear();
    }
}
