namespace Velmora.Engine;

/// <summary>A bundle on its way from the cache or the web. Its end arrives on the main thread.</summary>
public sealed class BundleRequest
{
    internal BundleRequest(string address) => Address = address;

    public string Address { get; }

    public bool IsDone { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => IsDone ? 1 : Download?.Progress ?? 0;

    /// <summary>What came over the network: 0 for a bundle from the cache.</summary>
    public long BytesReceived => Download?.BytesReceived ?? 0;

    /// <summary>Empty while all is well.</summary>
    public string Error { get; private set; } = "";

    /// <summary>The bundle. Add it to the stage's assets to use it, and remove it there to unload it.</summary>
    public AssetPack? Pack { get; private set; }

    internal WebRequest? Download { get; set; }

    internal bool IsAborted { get; private set; }

    /// <summary>Gives a download up, also one that has yet to begin; the request then ends with an error.</summary>
    public void Abort()
    {
        IsAborted = true;
        Download?.Abort();
    }

    internal void End(AssetPack? pack, string error)
    {
        (Pack, Error, IsDone) = (pack, error, true);
    }
}
