using System.Numerics;
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>The gifts along the progress bar: each stands at the day that brings it.</summary>
public sealed partial class RewardCalendarPopup
{
    private const int OtherGift = 1;

    /// <summary>Of the flight, in world units.</summary>
    private static readonly Vector2 Lean = new(400, 0);

    /// <summary>How big a gift grows as it flies, by its place; others as the first.</summary>
    private static readonly float[] FlyingScales = [2.55f, 2.3f, 2.15f, 1.8f];

    /// <summary>These lists run side by side: one entry for each gift.</summary>
    private List<SceneObject> closedGifts = [];

    private List<SceneObject> openedGifts = [];
    private List<SceneObject> animationGifts = [];
    private List<BoxRewardInfo> boxes = [];
    private List<Text> mainProgressDaysText = [];
    private List<SceneObject> _giftsTransformList = [];
    private List<Template> _flyingGiftsList = [];
    private List<SceneObject> _filledBarArrowsList = [];

    [FromTemplate] private SceneObject _rootForFinishGiftAnim = null!;

    private static List<RewardCalendarProgress> Checkpoints => GameManager.gameSettings!.rewards_calendar_main_progress;

    /// <summary>The last gift's day.</summary>
    private static int Length => Math.Max(1, Checkpoints.LastOrDefault()?.day ?? 1);

    /// <summary>Opened, next, or still to come.</summary>
    public void SetBoxesState()
    {
        for (var i = 0; i < Math.Min(Checkpoints.Count, closedGifts.Count); i++)
        {
            var day = Checkpoints[i].day;
            var isNext = day == _progress + 1;
            openedGifts[i].SetActive(day <= _progress);
            closedGifts[i].SetActive(day > _progress + 1);
            animationGifts[i].SetActive(isNext);
            _filledBarArrowsList[i].SetActive(day <= _progress + 1);
        }
    }

    /// <summary>A tap on a gift says what is in it.</summary>
    public void ShowRewardElement(int id)
    {
        if (id < Checkpoints.Count)
        {
            boxes[id].Toggle(Checkpoints[id].ureward, isRoundedCoins: true);
        }
    }

    public void ShowBigReward()
    {
        var index = Checkpoints.FindLastIndex(gift => gift.day == _progress + 1);
        index = index >= 0 && index < closedGifts.Count ? index : OtherGift;
        _giftsTransformList[index].GetOrAdd<CanvasGroup>().Alpha = 0;
        StartRoutine(ShowGiftFlyingAnimation(index, () => Messages.Send(
            MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.GiftRewardPopup, new GiftRewardData(_giftReward!, index, CloseWithAnimation), true)));
    }

    public IEnumerator<Wait> ShowGiftFlyingAnimation(int giftTypeIndex, Action? onComplete) => GiftFlight.Run(
        _flyingGiftsList[giftTypeIndex].Instantiate(_rootForFinishGiftAnim),
        new Arc(closedGifts[giftTypeIndex].WorldPosition, _rootForFinishGiftAnim.WorldPosition, Lean),
        FlyingScales.ElementAtOrDefault(giftTypeIndex) is > 0 and var scale ? scale : FlyingScales[0],
        onComplete);

    private void SetCheckpoints()
    {
        for (var i = 0; i < mainProgressDaysText.Count; i++)
        {
            var place = _giftsTransformList[i].Parent!;
            place.SetActive(i < Checkpoints.Count);
            if (i < Checkpoints.Count)
            {
                mainProgressDaysText[i].Value = Write(Checkpoints[i].day);
                place.AnchorMin = place.AnchorMax = new Vector2((float)Checkpoints[i].day / Length, 0.5f);
            }
        }
    }
}
