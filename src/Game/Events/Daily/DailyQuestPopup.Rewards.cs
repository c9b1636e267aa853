/*
 * Receives the rewards the server grants while the quest popup is open and shows each one leaving
 * its source. DailyQuestPopup.Init registers DrawReward for them, and the ad button is given
 * ShowADSReward. Rows enter claimElements through TryAwaitReward when claimed, and DrawReward
 * takes them out in the same order; NewQuests empties the list. The gift for all quests flies
 * across first and then opens a popup of its own.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Rewards on their way from the rows, the gift and the video to their counters.</summary>
public sealed partial class DailyQuestPopup
{
    /// <summary>The gift for all quests comes in this box.</summary>
    public const int GiftBox = 3;

    private const float GiftSeconds = 0.5f;

    private static readonly Vector2 Left = new(-1, 0);
    private static readonly Vector2 Right = new(1, 0);

    [FromTemplate] private CanvasGroup _giftTransform = null!;
    [FromTemplate] private Template _flyingGiftPrefab = null!;
    [FromTemplate] private SceneObject _rootForStartGiftAnim = null!;
    [FromTemplate] private SceneObject _rootForFinishGiftAnim = null!;

    /// <summary>Rows whose reward is on the way, the oldest first.</summary>
    private readonly List<DailyQuestElement> claimElements = [];

    private HUDManager? Hud => gameManager?.hudManager;

    /// <summary>For a row that asks for its reward; false when it has done so already.</summary>
    internal bool TryAwaitReward(DailyQuestElement row)
    {
        if (claimElements.Contains(row))
        {
            return false;
        }

        claimElements.Add(row);
        return true;
    }

    private void DrawReward(TReward reward)
    {
        // A reward that comes while the popup is not open is ignored, and claimElements stays
        // untouched.
        if (!IsOpen)
        {
            return;
        }

        switch (reward.type)
        {
            case SettingRewardType.daily_quest_reward when reward.elements.Count > 0:
                ShowBigReward(reward);
                break;
            case SettingRewardType.quest_item_reward when claimElements.Count > 0:
                // The reward is matched to a row by order alone: if row A was claimed before row
                // B, the first quest reward flies from A. The row leaves the list even when the
                // reward has no elements, so the next one still meets its own row.
                var row = claimElements[0];
                claimElements.RemoveAt(0);
                if (reward.elements is [var won, ..])
                {
                    Hud?.SendToCounter(won.type, won.amount, row.ClaimButton, Left, needToChangeOrder: true);
                }

                break;
        }

        // Runs for other reward types too, so the main progress and the gift's state are redrawn
        // after each reward.
        SetDailyQuestData();
    }

    private void ShowBigReward(TReward reward)
    {
        // The gift stays invisible until ShowGift, handed on with the reward data in OpenGift,
        // restores it.
        _giftTransform.Alpha = 0;
        // With no flight animations at hand the gift popup is requested at once, so the reward is
        // still shown.
        if (Hud?.hudAnimations is not { } flights)
        {
            OpenGift();
            return;
        }

        var gift = _flyingGiftPrefab.Instantiate(_rootForStartGiftAnim);
        AudioController.Instance?.PlayOneShot("sfx_reward_box_flight");
        flights.ShowBaseFlyingAnimation(gift, _rootForStartGiftAnim, _rootForFinishGiftAnim, GiftSeconds, Right, flyingAmplitude: 4, scaleValue: 1, OpenGift);
        Tween.Scale(gift, 3, GiftSeconds);

        void OpenGift() => Messages.Send(
            MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.GiftRewardPopup, new GiftRewardData(reward, GiftBox, ShowGift), true);
    }

    private void ShowGift() => _giftTransform.Alpha = 1;

    private void ShowADSReward(TReward? reward)
    {
        // Looks at the first element only; a reward that is null, empty or starts with something
        // other than spins shows nothing.
        if (reward?.elements is [{ type: ERewardElementType.spins } spins, ..])
        {
            // The amount is capped before the cast, as one above int.MaxValue would not fit the
            // number of pieces.
            Hud?.SendToCounter(
                spins.type, spins.amount, _adsButton.Object, Left, needToChangeOrder: true, pieces: (int)Math.Min(spins.amount, int.MaxValue));
        }
    }
}
