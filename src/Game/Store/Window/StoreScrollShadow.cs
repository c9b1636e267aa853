/*
 * Fades its object in or out as StoreTab's scroll check asks.
 */
namespace Velmora.Game;

/// <summary>Tells that the shelves go on below.</summary>
public sealed class StoreScrollShadow : Behaviour
{
    private const float Seconds = 0.2f;

    private bool isShowing;

    public void ShowShadow() => Set(true);

    public void HideShadow() => Set(false);

    private void Set(bool shown)
    {
        // Repeated calls with the same state must not restart the fade.
        if (isShowing != shown)
        {
            isShowing = shown;
            Tween.Fade(Object, shown ? 1 : 0, Seconds);
        }
    }
}
