/*
 * Plays the clouds' own animations pair by pair in a routine and calls back at the end. Closing
 * runs through the list backwards and does not show the window, so ShowCloudsWindow(true) has to
 * come first; opening runs forwards and hides the window before its callback.
 */
namespace Velmora.Game;

/// <summary>Clouds that close over the map while the world changes.</summary>
public sealed class CloudsWindow : Behaviour
{
    [FromTemplate] public CanvasGroup _canvasGroup { get; set; } = null!;

    /// <summary>In pairs, the lowest first; each has an animation "close" and one "open".</summary>
    public List<SceneObject> CloudsList { get; set; } = [];

    public void ShowCloudsWindow(bool isShown)
    {
        _canvasGroup.Show(isShown);
    }

    public void PlayCloudsCloseAnimation(Action onComplete)
    {
        AudioController.Instance?.PlayOneShot("clouds_in");
        StartRoutine(Play("close", CloudsList.AsEnumerable().Reverse(), onComplete));
    }

    public void PlayCloudsOpenAnimation(Action onComplete)
    {
        AudioController.Instance?.PlayOneShot("clouds_out");
        StartRoutine(Play("open", CloudsList, () =>
        {
            ShowCloudsWindow(false);
            onComplete();
        }));
    }

    private static IEnumerator<Wait> Play(string id, IEnumerable<SceneObject> clouds, Action onComplete)
    {
        // Three pairs start at 0, 0.15 and 0.3 s, and the callback comes at 1.3 s; an empty list
        // still waits 0.85 s.
        foreach (var pair in clouds.Chunk(2))
        {
            foreach (var cloud in pair)
            {
                // First throws when a cloud lacks an animation of this id.
                cloud.Behaviours.OfType<TweenAnimation>().First(animation => animation.Id == id).Play();
            }

            yield return Wait.Seconds(0.15);
        }

        yield return Wait.Seconds(0.85);
        onComplete();
    }
}
