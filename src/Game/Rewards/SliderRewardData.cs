/*
 * Draws one reward marker that has a twin set of objects, for above and below the bar. SetTop
 * chooses the side, and the calls that fill, light or highlight the marker read it through Side,
 * so SetTop has to come first. Changing the side later switches only the sockets; the rest has to
 * be set again.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>A reward marked on a progress bar, above or below it.</summary>
public sealed class SliderRewardData : Behaviour
{
    private const float Height = 6;

    public bool isTop { get; set; }

    public SceneObject? topSocket { get; set; }

    public SceneObject? bottomSocket { get; set; }

    /// <summary>These by side: above, below.</summary>
    public SceneObject[] activeLamp { get; set; } = [];

    public SceneObject[] inActiveLamp { get; set; } = [];

    public Picture[] icon { get; set; } = [];

    public Text[] amount { get; set; } = [];

    public SceneObject[] _rewardGroups { get; set; } = [];

    public CanvasGroup[] _highlightsFUE { get; set; } = [];

    public SceneObject? effectPositionForTop { get; set; }

    public SceneObject? effectPositionForBottom { get; set; }

    public Slider? sliderToActivate { get; set; }

    /// <summary>
    /// Index into the paired arrays, which start out empty and need an entry for the side in use.
    /// </summary>
    private int Side => isTop ? 0 : 1;

    public void SetTop(bool isTop)
    {
        this.isTop = isTop;
        topSocket?.SetActive(isTop);
        bottomSocket?.SetActive(!isTop);
    }

    public void SetPos(float x) => Object.AnchoredPosition = new Vector2(x, Height);

    public void SetData(Sprite picture, long value)
    {
        // Goes through both groups, so that the one of the other side is hidden.
        for (var side = 0; side < _rewardGroups.Length; side++)
        {
            _rewardGroups[side].SetActive(side == Side);
        }

        icon[Side].Sprite = picture;
        amount[Side].Value = Short(value);
    }

    public void Activate() => Light(true);

    public void Deactivate() => Light(false);

    public void ShowRewardFUE()
    {
        var highlight = _highlightsFUE[Side];
        highlight.Object.SetActive(true);
        highlight.Alpha = 0;
        Tween.Fade(highlight, 1, 0.25f);
        Tween.Scale(_rewardGroups[Side], 2, 0.25f).Ease(Ease.OutBack);
    }

    public void HideRewardFUE()
    {
        var highlight = _highlightsFUE[Side];
        Tween.Scale(_rewardGroups[Side], 1, 0.2f).Ease(Ease.InBack);
        // The local keeps hold of the highlight that was faded, even if the side changes before
        // the fade ends.
        Tween.Fade(highlight, 0, 0.2f).OnComplete(() => highlight.Object.SetActive(false));
    }

    /// <summary>
    /// Thousands are cut by whole division, millions keep their fraction: 999 stays 999, 1,500
    /// gives 1K, 999,999 gives 999K and 1,500,000 gives 1.5M, with the decimal sign of the current
    /// culture. Negative values are written out in full.
    /// </summary>
    public static string Short(long value) => value switch
    {
        > 999_999 => (value / 1_000_000f).ToString(CultureInfo.CurrentCulture) + "M",
        < 1000 => value.ToString(CultureInfo.CurrentCulture),
        _ => (value / 1000).ToString("n0", CultureInfo.CurrentCulture) + "K",
    };

    private void Light(bool on)
    {
        activeLamp[Side].SetActive(on);
        inActiveLamp[Side].SetActive(!on);
    }
}
