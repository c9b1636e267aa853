namespace Velmora.Game;

/// <summary>The portal between slot and village.</summary>
public sealed class TransitionAnimation : Behaviour
{
    /// <summary>A location's bundle has arrived; the portal may be waiting for it.</summary>
    public void CheckIfBundleLoaded()
    {
    }
}
