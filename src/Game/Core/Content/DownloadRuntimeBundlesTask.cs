namespace Velmora.Game;

/// <summary>Loads bundles during play, when a screen first needs them; one at a time, in the order of the requests.</summary>
public sealed class DownloadRuntimeBundlesTask : AppTaskBase
{
    /// <summary>Preference: the location that the last session opened on.</summary>
    public const string LastLocationKey = "LastLocation";

    private readonly List<BundleNamesSO.TBundle> _requestedBundles = [];
    private List<BundleNamesSO.TBundle> _bundlesList = [];
    private BundleDownload? _download;
    private bool _isDownloadFromWeb;

    public override void Close() => CancelDownload();

    /// <summary>Runs the action once the bundle is loaded. Names that are none of this device's are ignored.</summary>
    public void LoadBundleImidiatly(string name, Action action)
    {
        if (_bundlesList.Find(entry => entry.bundleName == name) is not { } entry)
        {
            return;
        }

        entry.priority = 0;
        entry.AddAction(action);
        Request(entry);
    }

    /// <summary>Brings a bundle that will soon be wanted. Should that fail, nobody has missed it yet.</summary>
    public void FetchAhead(string name)
    {
        if (!core.resourceManager.IsBundleCached(name) && _bundlesList.Find(entry => entry.bundleName == name) is { } entry)
        {
            Request(entry);
        }
    }

    /// <summary>The bundle is on its way, and whoever waits for it will be told.</summary>
    public bool IsRequested(string name) => _requestedBundles.Exists(entry => entry.bundleName == name);

    protected override void Init() => Messages.Subscribe(MsgName.LOAD_BUNDLE_IMMIDIATLY, this, LoadBundleImidiatly);

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        CancelDownload();
        if (value == State.inProgress)
        {
            InitDownload();
        }
    }

    private void InitDownload()
    {
        error = "";
        _bundlesList = core.resourceManager.BundleNames?.Take(isStatic: false) ?? [];
        if (_bundlesList.Count == 0)
        {
            error = "Download runtime bundle task ERROR!!!";
            state = State.fail;
            return;
        }

        // Most players come back to where they were: it is ready by the time the login says so.
        var last = core.Stage.Device.Preferences.GetString(LastLocationKey);
        if (_bundlesList.Find(entry => entry.bundleName == last) is { } known && BundleDownload.IsKept(known))
        {
            FetchAhead(last);
        }
    }

    private void CancelDownload()
    {
        _download?.Stop();
        _download = null;

        // Whoever waited went with the session.
        _bundlesList.ForEach(entry => entry.actions.Clear());
        _bundlesList = [];
        _requestedBundles.Clear();
        HideProgress();
    }

    private void Request(BundleNamesSO.TBundle entry)
    {
        if (!_requestedBundles.Contains(entry))
        {
            _requestedBundles.Add(entry);
            StartNext();
        }
    }

    private void StartNext()
    {
        if (_download is null && _requestedBundles is [var entry, ..])
        {
            error = "";
            _download = new BundleDownload(entry, "WWW", received => Report(entry, received), failure => Ended(entry, failure));
        }
    }

    private void Report(BundleNamesSO.TBundle entry, ulong received)
    {
        if (entry.actions.Count == 0)
        {
            return;
        }

        if (received != 0 && !_isDownloadFromWeb)
        {
            _isDownloadFromWeb = true;
            Messages.Send(MsgName.SHOW_PROGRESS_BAR, true);
        }

        Messages.Send(
            MsgName.DOWNLOAD_RUNTIME_BUNDLES_PROGRESS,
            (float)received / Math.Max(1, entry.fs),
            core.Stage.Texts.Get("LoadingProgressText.Loading"));
    }

    private void Ended(BundleNamesSO.TBundle entry, string failure)
    {
        _download = null;
        _requestedBundles.Remove(entry);
        if (failure.Length > 0 && entry.actions.Count == 0)
        {
            Log.Warning($"{failure}; it is asked for again when the player needs it.");
            StartNext();
            return;
        }

        if (failure.Length > 0 && core.Tasks.OfType<GameManager>().Any(game => game.state == State.inProgress))
        {
            // The portal that waits for it gives up by itself, says so, and leads the player back.
            Log.Error($"{failure}; the player stays where he is.");
            entry.actions.Clear();
            HideProgress();
            StartNext();
            return;
        }

        if (failure.Length > 0)
        {
            Log.Error(failure);
            error = "Cant download Bundle: " + entry.bundleName;
            Log.Error(error);
            state = State.fail;
            return;
        }

        HideProgress();
        Action[] actions = [.. entry.actions];
        entry.actions.Clear();

        // Before the actions: one that fails must not hold up those who wait behind it.
        StartNext();
        foreach (var action in actions)
        {
            action();
        }
    }

    private void HideProgress()
    {
        if (_isDownloadFromWeb)
        {
            _isDownloadFromWeb = false;
            Messages.Send(MsgName.SHOW_PROGRESS_BAR, false);
        }
    }
}
