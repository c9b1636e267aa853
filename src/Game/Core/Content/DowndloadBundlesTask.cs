/*
 * Works through a list of bundles with one BundleDownload at a time. Entering inProgress fills the
 * list; OnFrame then starts the entry with the lowest priority whenever no download is running,
 * and ends the task once the list is empty. Report turns received bytes into progress messages,
 * and Ended removes a finished entry or fails the task. ChangeState cancels the download and
 * empties the list first, so a new run starts from nothing.
 */
namespace Velmora.Game;

/// <summary>Loads the bundles that must be there before the game opens, one after the other.</summary>
public sealed class DowndloadBundlesTask(bool isStatic) : AppTaskBase
{
    private List<BundleNamesSO.TBundle> _bundlesList = [];
    private BundleDownload? _download;
    private ulong _totalStaticBundlesSize;
    private ulong _downloadedStaticBundlesBytes;

    /// <summary>Something came over the network in this run.</summary>
    public bool isDownloadFromWeb { get; private set; }

    public override void Close() => CancelDownload();

    /// <summary>Moves a bundle that is still to come to the front.</summary>
    public void LoadBundleImidiatly(string name, Action action)
    {
        if (_bundlesList.Find(entry => entry.bundleName == name) is { } entry)
        {
            // Counts at the next pick only: a running download is not interrupted. A name that is
            // not in the list is ignored, and a second request for the same bundle replaces the
            // action of the first.
            entry.priority = 0;
            entry.OnLoadingComplete = action;
        }
    }

    public override void OnFrame()
    {
        if (state != State.inProgress || _download is not null)
        {
            return;
        }

        if (_bundlesList.Count == 0)
        {
            isDownloadFromWeb = false;
            state = State.ended;
            if (isStatic)
            {
                var names = core.resourceManager.BundleNames!;
                // Both kinds are passed whatever this task loaded, because ForgetUnlisted deletes
                // what is not named: with the static ones alone, the others would be lost from the
                // device.
                BundleDownload.ForgetUnlisted([.. names.Take(isStatic: true), .. names.Take(isStatic: false)]);
                Messages.Send(MsgName.DOWNLOAD_STATIC_BUNDLES_COMPLETE);
            }

            return;
        }

        var next = _bundlesList.MinBy(entry => entry.priority)!;
        error = "";
        _download = new BundleDownload(next, nameof(BundleRequest), Report, failure => Ended(next, failure));
    }

    protected override void Init() => Messages.Subscribe(MsgName.LOAD_BUNDLE_IMMIDIATLY, this, LoadBundleImidiatly);

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        // Must come before StartDownload, which fills the list that this empties. In the reverse
        // order OnFrame would find nothing to do and end the task with no bundle loaded.
        CancelDownload();
        if (value == State.inProgress)
        {
            StartDownload();
        }
    }

    private void StartDownload()
    {
        _bundlesList = core.resourceManager.BundleNames?.Take(isStatic) ?? [];
        _totalStaticBundlesSize = _bundlesList.Aggregate(0ul, (sum, entry) => sum + entry.fs);
        // An empty list at the start is a failure, whereas OnFrame takes an empty list to mean
        // that all is done.
        if (_bundlesList.Count == 0)
        {
            isDownloadFromWeb = false;
            error = "Download static bundle task ERROR!!!";
            state = State.fail;
        }
    }

    private void CancelDownload()
    {
        _download?.Stop();
        _download = null;
        _bundlesList = [];
        (_totalStaticBundlesSize, _downloadedStaticBundlesBytes) = (0, 0);
    }

    private void Report(ulong received)
    {
        if (!isStatic)
        {
            return;
        }

        // With 300 bytes of finished bundles and 50 received of the current one, 350 is reported
        // against the total.
        var bytes = received + _downloadedStaticBundlesBytes;
        if (bytes != 0)
        {
            isDownloadFromWeb = true;
            Messages.Send(MsgName.DOWNLOAD_STATIC_BUNDLES_PROGRESS, bytes, _totalStaticBundlesSize, true);
        }
        else
        {
            // Nothing has come over the network so far, as with a bundle that is still loaded: the
            // same constant goes out as both amount and total.
            const ulong All = CoreConstants.DOWNLOAD_BUNDLE_FROM_CACHE;
            Messages.Send(MsgName.DOWNLOAD_STATIC_BUNDLES_PROGRESS, All, All, true);
        }
    }

    private void Ended(BundleNamesSO.TBundle entry, string failure)
    {
        // Cleared before the state can change to fail, so that CancelDownload does not stop the
        // download that is just reporting its end. It also lets OnFrame start the next one.
        _download = null;
        if (failure.Length > 0)
        {
            Log.Error(failure);
            error = "Cant download Bundle: " + entry.bundleName;
            isDownloadFromWeb = false;
            state = State.fail;
            return;
        }

        // Until something has come over the network finished bundles add nothing, which keeps the
        // sum at 0 and Report on its cache branch.
        if (isDownloadFromWeb)
        {
            _downloadedStaticBundlesBytes += entry.fs;
        }

        // The entries are shared with BundleNames and outlive this run, so an action left in place
        // would be called again after a later load. It is invoked last, when the entry is already
        // off the list.
        var complete = entry.OnLoadingComplete;
        entry.OnLoadingComplete = null;
        _bundlesList.Remove(entry);
        // Written after each bundle, not just at the end, so that after an interrupted run
        // CheckFreeSpaceTask keeps what this build has already loaded.
        core.localStorage!.lastBuildVersionWithSuccessBundles = core.gs.buildVersion;
        complete?.Invoke();
    }
}
