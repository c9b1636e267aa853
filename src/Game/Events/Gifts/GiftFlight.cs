using System.Numerics;

namespace Velmora.Game;

/// <summary>A gift box leaves its place on a progress bar and flies to where it opens.</summary>
internal static class GiftFlight
{
    private const float Seconds = 0.5f;

    /// <param name="scale">Makes it as large as the box that opens there.</param>
    public static IEnumerator<Wait> Run(SceneObject gift, Arc way, float scale, Action? onComplete)
    {
        AudioController.Instance?.PlayOneShot("sfx_reward_box_flight");
        Tween.Scale(gift, scale, Seconds);
        for (var t = 0f; t < 1; t += gift.Stage.Clock.Delta / Seconds)
        {
            gift.WorldPosition = way.At(t);
            yield return Wait.NextFrame;
        }

        gift.Destroy();
        onComplete?.Invoke();
    }
}
