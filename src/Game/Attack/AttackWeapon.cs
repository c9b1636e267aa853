using System.Numerics;

namespace Velmora.Game;

/// <summary>What the player strikes with, on its way to the building.</summary>
public sealed class AttackWeapon : Behaviour
{
    private const float Rise = 0.22f;
    private const float Swing = 0.2f;
    private const float Flight = 0.3f;

    [FromTemplate] public SceneObject trail { get; set; } = null!;

    /// <summary>Shows what the reels have dealt; a hammer when nobody says.</summary>
    [FromTemplate] public Picture look { get; set; } = null!;

    /// <param name="target">Asked again when the weapon leaves the hand: the view comes nearer meanwhile.</param>
    public IEnumerator<Wait> Fly(Func<Vector2> target)
    {
        var view = Stage.MainCamera!;
        var side = target().X > view.Object.WorldPosition.X ? -1 : 1;
        var hand = view.Object.WorldPosition + new Vector2(side * 2.6f, 3.2f - view.OrthographicSize);
        Object.WorldPosition = hand - new Vector2(0, 7);
        Object.LocalScale = new Vector2(1.5f);
        Tween.Move(Object, hand, Rise).Ease(Ease.OutBack);
        AudioController.Instance?.PlayOneShot("sfx_roulette_push");
        yield return Wait.Seconds(Rise);

        // Away from the target first: the longer the swing, the heavier the blow.
        Tween.Move(Object, hand + new Vector2(side * 0.9f, -0.9f), Swing).Ease(Ease.OutCubic);
        Tween.Rotate(Object, side * -46, Swing).Ease(Ease.OutCubic);
        Tween.Scale(Object, new Vector2(1.7f, 1.5f), Swing).Ease(Ease.OutCubic);
        yield return Wait.Seconds(Swing + 0.05);

        var to = target();
        trail.SetActive(true);
        AudioController.Instance?.PlayOneShot("sfx_swipe_windows");
        var peak = Vector2.Lerp(Object.WorldPosition, to, 0.55f) + new Vector2(side * 0.8f, 2.6f);
        Tween.Path(Object, [peak, to], Flight).Ease(Ease.InQuad);
        Tween.Rotate(Object, side * 680, Flight).Ease(Ease.InQuad);
        Tween.Scale(Object, 0.75f, Flight).Ease(Ease.InQuad);
        yield return Wait.Seconds(Flight);
    }
}
