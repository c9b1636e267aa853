namespace Velmora.Game;

/// <summary>Lets the animation of a scene steer its pterodactyl.</summary>
public sealed class PterodactylAnimationController : Behaviour
{
    private Puppet? _skeletonAnimation;

    public void PlayPteroAnim(string name)
    {
        _skeletonAnimation ??= Object.GetInChildren<Puppet>();
        _skeletonAnimation?.Play(name, loop: true);
    }
}
