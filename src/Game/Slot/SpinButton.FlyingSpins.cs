/*
 * Shows won spins as symbols flying from where they were won to the button's face. SpawnFlyingSpin
 * launches them one after another and gives each its own Fly routine, so several can be in the air
 * at once. On landing, each punches the label and flashes the button.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Won spins fly into the button.</summary>
public sealed partial class SpinButton
{
    private const int MostFlyingSpins = 4;
    private const float FlightSpeed = 1.2f;

    /// <summary>The way leans this far to the left.</summary>
    private static readonly Vector2 Lean = new(-500, 0);

    public void FlyingSpin(Template? template, SceneObject spawnTransform, int count, bool isFromSlot) =>
        StartRoutine(SpawnFlyingSpin(template, spawnTransform, count, isFromSlot));

    /// <param name="isFromSlot">Won on the reels: the symbol leaves at once when it has landed.</param>
    public IEnumerator<Wait> SpawnFlyingSpin(Template? template, SceneObject spawnTransform, int count, bool isFromSlot)
    {
        // Ten spins show as four, launched 0.25 seconds apart. The source is tested before each
        // launch, since it may be destroyed in between.
        for (var i = 0; i < Math.Min(count, MostFlyingSpins) && !spawnTransform.IsDestroyed; i++)
        {
            if (template?.Instantiate(spawnTransform) is { } spin)
            {
                spin.SetParent(_rootForRewardSpin ?? Object);
                StartRoutine(Fly(spin, isFromSlot));
            }

            yield return Wait.Seconds(0.25);
        }
    }

    private IEnumerator<Wait> Fly(SceneObject spin, bool isFromSlot)
    {
        var root = spin.Parent!;
        // The end point is taken once, in the parent's space, so the symbol needs its final parent
        // before Fly starts.
        var way = new Arc(spin.LocalPosition, root.ToLocal(imageTransform.WorldPosition), Lean);
        for (var t = 0f; t < 1;)
        {
            yield return Wait.NextFrame;
            // At 1.2 per second the flight lasts about 0.83 seconds; the cap ends it exactly on
            // the target.
            t = Math.Min(1, t + (FlightSpeed * Clock.Delta));
            spin.LocalPosition = way.At(t);
        }

        if (_spinText is { } label)
        {
            // Landings can overlap, so the scale returns to the fixed LabelScale, not to what a
            // running punch had made of it.
            Tween.PunchScale(label.Object, new Vector2(0.05f), 0.25f, 1).OnComplete(() => label.Object.LocalScale = LabelScale);
        }

        Window?.rewardsController?.ShowSpinButtonFlashEffect(Object);
        AudioController.Instance?.PlayOneShot("fuel_spin_sfx");
        if (!isFromSlot)
        {
            HUDAnimations.FadeOut(spin);
            yield return Wait.Seconds(1);
        }

        if (_spinText is { } text)
        {
            text.Object.LocalScale = LabelScale;
        }

        spin.Destroy();
    }
}
