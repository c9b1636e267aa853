/*
 * Writes the news of a spin into one text on the machine and makes that text pop in or out.
 * SetNotificationInfo picks the words by reward type and Tell by a text key; both then scale the
 * text up through ShowText, while SetDefaultText changes only the words. New text goes through
 * Say, which first stops a running coin count; the count's own steps write to the text directly.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>The plate on the machine that says what was won.</summary>
public sealed class SlotRewardNotification : Behaviour
{
    private const float Seconds = 0.3f;
    private const float CountSeconds = 0.6f;

    [FromTemplate] public Text _rewardText { get; set; } = null!;

    public void SetDefaultText() => Say(Stage.Texts.Get("SlotMashineWindow.SpinIt"));

    public void SetNotificationInfo(ESlot rewardType, int rewardCount)
    {
        var texts = Stage.Texts;
        switch (rewardType)
        {
            case ESlot.coin or ESlot.coin_pack:
                Say("0");
                // Carries the id that Say kills, so a count still running cannot overwrite a later
                // message.
                Tween.Number(Object, 0, rewardCount, CountSeconds, coins => _rewardText.Value = coins.ToString("n0", CultureInfo.CurrentCulture))
                    .Ease(Ease.OutCubic).Id(nameof(Say));
                break;
            case ESlot.shield or ESlot.shield_energy:
                Say(texts.Get("Common.Shield"));
                break;
            case ESlot.attack:
                Say(texts.Get("Common.Attack"));
                break;
            case ESlot.loot:
                Say(texts.Get("Common.Raid"));
                break;
            case ESlot.spin:
                Say($"{rewardCount} {texts.Counted("Common.Spin", rewardCount)}");
                break;
            case ESlot.tournament or ESlot.nothing:
                SetDefaultText();
                break;
        }

        ShowText();
    }

    /// <summary>News other than a win.</summary>
    public void Tell(string key)
    {
        Say(Stage.Texts.Get(key));
        ShowText();
    }

    public void ShowText() => Scale(1, Ease.OutBack);

    public void HideText() => Scale(0, Ease.InBack);

    /// <summary>Also ends a sum that still counts up.</summary>
    private void Say(string text)
    {
        Tween.Kill(Object, nameof(Say));
        _rewardText.Value = text;
    }

    private void Scale(float to, Ease ease)
    {
        // A show and a hide may come within the same 0.3 seconds; the earlier tween ends first, or
        // both would pull at the scale.
        Tween.Kill(_rewardText.Object);
        Tween.Scale(_rewardText.Object, new Vector2(to), Seconds).Ease(ease);
    }
}
