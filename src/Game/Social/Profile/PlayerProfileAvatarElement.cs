/*
 * Shows one face and tweens it between two looks: full scale and opacity with a frame, or 0.75
 * scale and 0.6 opacity without one. PlayerProfilePopup decides which cell stands out, and reuses
 * the cells as faces pass by.
 */
namespace Velmora.Game;

/// <summary>One face of the choice; the one in the middle stands out.</summary>
public sealed class PlayerProfileAvatarElement : Behaviour
{
    private const float Seconds = 0.25f;

    [FromTemplate] private Picture Icon = null!;
    [FromTemplate] private CanvasGroup group = null!;
    [FromTemplate] private SceneObject scaleTransform = null!;
    [FromTemplate] private CanvasGroup frame = null!;

    public void SetAvatar(Sprite? sprite) => Icon.Sprite = sprite;

    public void SetToActive() => Show(1, 1, 1);

    public void SetToInActive() => Show(0.75f, 0, 0.6f);

    private void Show(float scale, float frameAlpha, float alpha)
    {
        Tween.Scale(scaleTransform, scale, Seconds);
        Tween.Fade(frame, frameAlpha, Seconds);
        Tween.Fade(group, alpha, Seconds);
    }
}
