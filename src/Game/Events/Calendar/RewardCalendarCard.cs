/*
 * Shows one day of the calendar and lends itself to the claim animation. Init fills in picture and
 * amount and records the card's place among its neighbours; the state methods then mark it as
 * current, finished or unfinished. On a claim the card flies to the overlay, which takes it over
 * as a child, and SetToStartValues later brings it back to the recorded place. That place must be
 * recorded before SetToCurrent or a flight changes it.
 */
using System.Globalization;
using System.Numerics;
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>A day of the calendar and what it brings.</summary>
public sealed class RewardCalendarCard : Behaviour
{
    private const int CoinsPicture = 0;
    private const int SpinsPicture = 1;
    /// <summary>
    /// Capsule pictures follow coins and spins, so a rarity with the value 1 uses picture 3.
    /// </summary>
    private const int FirstCapsule = 2;
    private const int RaisedOrder = 17;
    private const float RaisedScale = 1.3f;
    private const float FlightSeconds = 0.65f;
    private const float FlownScale = 1.75f;

    [FromTemplate] private Text title = null!;
    [FromTemplate] private Text amount = null!;
    [FromTemplate] private Picture icon = null!;
    [FromTemplate] private CanvasGroup checkMark = null!;
    [FromTemplate] private SceneObject rays = null!;
    private CanvasGroup? unfinishedGroup;
    private CanvasGroup? finishedGroup;

    /// <summary>Coins, spins, then capsules by their rarity.</summary>
    private List<Sprite> iconSprites = [];

    private SceneObject? _startTrasform;
    private Vector2 _startPosition;
    private float _startRotation;
    private int _startSiblingIndex;

    /// <summary>When a day brings several things, the card names the last of capsule, coins, spins.</summary>
    public void Init(UReward reward)
    {
        if (reward.chest_amount > 0 && reward.chestType is >= ChestType.common and <= ChestType.mythic and var capsule)
        {
            Set(FirstCapsule + (int)capsule, reward.chest_amount.ToString(CultureInfo.CurrentCulture));
        }

        if (reward.coins != 0)
        {
            // Thousands are rounded to whole ones and millions keep their decimals: 15400 is
            // written as 15K, 2500000 as 2.5M.
            Set(CoinsPicture, ConvertToString(reward.CoinsAmount));
        }

        if (reward.spins > 0)
        {
            Set(SpinsPicture, reward.spins.ToString(CultureInfo.CurrentCulture));
        }

        // Comes last in Init, while the card still stands in its own place.
        SetStartValues();
    }

    public void Init(TReward reward)
    {
        // A rarity means one capsule, whatever is in it. Without a subtype the first element alone
        // decides, and anything but coins or spins leaves picture and text as they were.
        if (reward.subType is >= ERewardSubType.Common and <= ERewardSubType.Mythic)
        {
            Set(FirstCapsule + (int)reward.subType, "1");
        }
        else if (reward.subType == ERewardSubType.None
            && reward.elements.FirstOrDefault() is { type: ERewardElementType.coins or ERewardElementType.spins } element)
        {
            Set(element.type == ERewardElementType.coins ? CoinsPicture : SpinsPicture, ConvertToString((ulong)element.amount));
        }

        SetStartValues();
    }

    /// <summary>
    /// Counts from 1; the popup passes its index plus one.
    /// </summary>
    public void SetTitle(int day) => title.Value = Stage.Texts.Format("RewardsCalendarPopup.Day", "UI", day);

    public void SetToCurrent()
    {
        // Changes the sibling index, which is why SetToStartValues has to put the recorded one
        // back.
        Object.SetAsLastSibling();
        Object.LocalScale = new Vector2(RaisedScale);
        AddCanvasToCard();
        rays.SetActive(true);
    }

    public void SetToFinished() => SetDone(true);

    public void SetToUnfinished() => SetDone(false);

    /// <summary>Lifts the card over its neighbours.</summary>
    public void AddCanvasToCard() => Object.GetOrAdd<SortingOrder>().Order = RaisedOrder;

    public void SetStartValues() =>
        (_startTrasform, _startPosition, _startRotation, _startSiblingIndex) = (Object.Parent, Object.LocalPosition, Object.LocalRotation, Object.SiblingIndex);

    /// <summary>Back to its place, as a day that is done.</summary>
    public void SetToStartValues()
    {
        // May already be gone, because the overlay removes it when it takes the card.
        Object.Get<SortingOrder>()?.Destroy();
        if (_startTrasform is not null)
        {
            // The world pose is not kept, as position, rotation and scale are all set anew below.
            Object.SetParent(_startTrasform, keepWorldPose: false);
        }

        // A tween still running would overwrite the values set below.
        Tween.Kill(Object);
        Object.SiblingIndex = _startSiblingIndex;
        Object.LocalPosition = _startPosition;
        Object.LocalRotation = _startRotation;
        Object.LocalScale = Vector2.One;
        SetToFinished();
    }

    public void ShowFlyAnimationToRewardPosition(SceneObject finalTransform, Action? onComplete)
    {
        AudioController.Instance?.PlayOneShot("sfx_reward_calendar_card_flight");
        rays.SetActive(false);
        Tween.Scale(Object, FlownScale, FlightSeconds).Ease(Ease.OutBack);
        Tween.Rotate(Object, 0, FlightSeconds);
        // All three tweens last equally long, so the end of the move alone reports that the flight
        // is over.
        Tween.Move(Object, finalTransform.WorldPosition, FlightSeconds).OnComplete(() => onComplete?.Invoke());
    }

    /// <summary>999, 15K, 2.5M.</summary>
    public static string ConvertToString(ulong value) => value switch
    {
        < 1000 => value.ToString(CultureInfo.CurrentCulture),
        > 999_999 => (value / 1_000_000f).ToString("G7", CultureInfo.CurrentCulture) + "M",
        _ => (value / 1000f).ToString("n0", CultureInfo.CurrentCulture) + "K",
    };

    private void Set(int picture, string text) => (icon.Sprite, amount.Value) = (iconSprites[picture], text);

    /// <summary>
    /// Switches both groups and the check mark together, so that a card never looks done and open
    /// at once; the amount is hidden on a finished day.
    /// </summary>
    private void SetDone(bool isDone)
    {
        finishedGroup?.Alpha = isDone ? 1 : 0;
        unfinishedGroup?.Alpha = isDone ? 0 : 1;
        checkMark.Alpha = isDone ? 1 : 0;
        amount.Enabled = !isDone;
    }
}
