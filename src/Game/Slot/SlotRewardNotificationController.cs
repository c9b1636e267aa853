/*
 * Turns on the scene element that belongs to a reward type and writes the amount or the name into
 * its text. SetNotificationInfo chooses the pair and Show applies it; shield, shield_energy,
 * tournament and nothing match no case and change nothing. Elements are only switched on here, so
 * one shown earlier stays on until other code hides it.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>The same news as on the machine's plate, each kind with an element of its own.</summary>
public sealed class SlotRewardNotificationController : Behaviour
{
    public SceneObject? _coinsElement { get; set; }

    public SceneObject? _spinsElement { get; set; }

    public SceneObject? _attackElement { get; set; }

    public SceneObject? _raidElement { get; set; }

    public Text? _coinsRewardInfoText { get; set; }

    public Text? _spinsRewardInfoText { get; set; }

    public Text? _attackRewardInfoText { get; set; }

    public Text? _raidRewardInfoText { get; set; }

    public void SetNotificationInfo(ESlot rewardType, int rewardCount)
    {
        var texts = Stage.Texts;
        switch (rewardType)
        {
            case ESlot.coin or ESlot.coin_pack:
                Show(_coinsElement, _coinsRewardInfoText, rewardCount.ToString("n0", CultureInfo.CurrentCulture));
                break;
            case ESlot.attack:
                Show(_attackElement, _attackRewardInfoText, texts.Get("Common.Attack"));
                break;
            case ESlot.loot:
                Show(_raidElement, _raidRewardInfoText, texts.Get("Common.Raid"));
                break;
            case ESlot.spin:
                Show(_spinsElement, _spinsRewardInfoText, $"+{rewardCount} {texts.Counted("Common.Spin", rewardCount)}");
                break;
        }
    }

    /// <summary>
    /// Element and text are optional independently: when one is missing, the other is still
    /// updated.
    /// </summary>
    private static void Show(SceneObject? element, Text? text, string value)
    {
        element?.SetActive(true);
        text?.Value = value;
    }
}
