using System.Globalization;

namespace Velmora.Game;

/// <summary>One bundle on its way from the cache or the content host into the game's resources.</summary>
internal sealed class BundleDownload
{
    private readonly Core _core = Core.Instance;
    private readonly BundleNamesSO.TBundle _entry;
    private readonly string _loader;
    private readonly Routine _routine;
    private BundleRequest? _request;

    /// <param name="loader">Named in the text of a failure.</param>
    /// <param name="progress">Called in every frame of the download with the bytes that came over the network.</param>
    /// <param name="ended">Called once, with an empty text when the bundle is there.</param>
    public BundleDownload(BundleNamesSO.TBundle entry, string loader, Action<ulong> progress, Action<string> ended)
    {
        (_entry, _loader) = (entry, loader);
        _routine = _core.StartRoutine(Steps(progress, ended));
    }

    private uint CacheVersion => VersionOf(_entry);

    public void Stop()
    {
        _routine.Stop();
        if (_request is { IsDone: false })
        {
            _request.Abort();
        }
    }

    /// <summary>Deletes what the device keeps of bundles that the list does not name any more.</summary>
    public static void ForgetUnlisted(IEnumerable<BundleNamesSO.TBundle> listed) =>
        Core.Instance.Stage.Bundles.KeepOnly(listed.Select(entry => (AddressOf(entry), VersionOf(entry), entry.crc)));

    /// <summary>The device has the bundle: it comes without the network.</summary>
    public static bool IsKept(BundleNamesSO.TBundle entry) => Core.Instance.Stage.Bundles.Has(AddressOf(entry), VersionOf(entry), entry.crc);

    private static uint VersionOf(BundleNamesSO.TBundle entry) => (uint)(entry.version + (100 * Core.Instance.gs.buildVersion));

    private static string AddressOf(BundleNamesSO.TBundle entry)
    {
        var core = Core.Instance;
        return core.environmentSettings.GetBundlesURL() is { Length: > 0 } host
            ? string.Create(
                CultureInfo.InvariantCulture,
                $"{host}/{core.gs.buildVersion}/{core.gs.GetPlatformType()}/{core.gs.GetGraphycQuality()}/{entry.version}/{entry.bundleName}")
            : "";
    }

    private IEnumerator<Wait> Steps(Action<ulong> progress, Action<string> ended)
    {
        // A validation after a lost session finds most bundles still loaded.
        if (_core.resourceManager.FindBundle(_entry.bundleName, CacheVersion) is not null)
        {
            progress(0);
            yield return Wait.NextFrame;
            ended("");
            yield break;
        }

        while (!_core.Stage.Bundles.IsReady)
        {
            yield return Wait.NextFrame;
        }

        var url = AddressOf(_entry);
        if (url.Length == 0)
        {
            yield return Wait.NextFrame;
            ended("BundleURL path is nul or empty");
            yield break;
        }

        _request = _core.Stage.Bundles.Load(url, CacheVersion, _entry.crc);
        var stall = new StallCheck();
        while (!_request.IsDone)
        {
            progress((ulong)_request.BytesReceived);
            yield return Wait.NextFrame;
            stall.Frame(_core.Stage.Clock.RealDelta, _request.BytesReceived);
            if (stall.IsStalled)
            {
                _request.Abort();
                ended(CoreConstants.TIMEOUT_ERROR);
                yield break;
            }
        }

        if (_request.Pack is { } bundle)
        {
            progress((ulong)_request.BytesReceived);
            _core.resourceManager.AddBundleToCache(_entry.bundleName, bundle, CacheVersion);
            ended("");
        }
        else
        {
            ended($"{_loader} download {_entry.bundleName} had an error: {_request.Error}");
        }
    }
}
