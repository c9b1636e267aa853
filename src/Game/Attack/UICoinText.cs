/*
 * Pops an amount up over a point of the world and fades it out; UICoinTexts takes the bubble again
 * once Hide's fade has switched it off.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>A bubble that says how many coins something holds. Switched off, it is free for the next.</summary>
public sealed class UICoinText : UIMapAttachedElement
{
    private Vector2 offset;

    [FromTemplate] public Text amount { get; set; } = null!;

    [FromTemplate] public CanvasGroup group { get; set; } = null!;

    /// <summary>
    /// Takes effect at the next Show.
    /// </summary>
    public void SetOffset(Vector2 value) => offset = value;

    public void Show(Vector2 point, string text)
    {
        // An empty text keeps the amount already written.
        if (text.Length > 0)
        {
            amount.Value = text;
        }

        Tween.Kill(group);
        Tween.Kill(Object);
        group.Alpha = 1;
        Object.LocalScale = Vector2.Zero;
        Tween.Scale(Object, 1, 0.35f).Ease(Ease.OutBack);
        SetTarget(point, offset);
        Object.SetActive(true);
    }

    public void Hide() => Tween.Fade(group, 0, 0.25f).OnComplete(() =>
    {
        Object.SetActive(false);
        // The next user of the bubble starts without this offset.
        offset = Vector2.Zero;
    });
}
