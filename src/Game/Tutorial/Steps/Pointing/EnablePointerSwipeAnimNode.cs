/*
 * Switches the pointer's swipe animation on or off as EnableSwipeAnim says, and finishes in the
 * same call.
 */
namespace Velmora.Game;

public sealed class EnablePointerSwipeAnimNode : ActionNode
{
    public bool EnableSwipeAnim { get; set; }

    protected override void Start()
    {
        Elements.PointerSwipeAnim.SetActive(EnableSwipeAnim);
        Finish();
    }
}
