namespace Velmora.Game;

/// <summary>Hands out what is loaded from the built-in resources and from bundles.</summary>
public sealed class ResourceManager
{
    public void UnloadUnused()
    {
    }
}
