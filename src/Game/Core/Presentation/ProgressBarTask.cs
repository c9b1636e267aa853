/*
 * Adds up the progress of the two documents, the static bundles and the main screen. Each handler
 * stores its own part and calls ProgressBarUpdate, which works out the whole sum anew, so reports
 * may come in any order. The sum goes out by message together with a text, and the task's state
 * shows or hides the bar.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Turns the progress of all start-up tasks into one value for the loading bar.</summary>
public sealed class ProgressBarTask : AppTaskBase
{
    /// <summary>
    /// Counted twice, once for each document, so the shares add up to 1: 2 * 0.05 + 0.6 + 0.3. A
    /// change to one share has to be made up in another.
    /// </summary>
    private const float DocumentShare = 0.05f;
    private const float BundlesShare = 0.6f;
    private const float MainScreenShare = 0.3f;
    private const double Megabyte = 1048576;

    private ulong _downloadedStaticBundlesBytes;
    /// <summary>
    /// It is a divisor, so it starts at 1 and is never stored as 0.
    /// </summary>
    private ulong _totalStaticBundlesBytes = 1;
    private bool _downloadBundlesJsonTrigger;
    private bool _downloadGameSettingsJsonTrigger;
    private float _mainPrefabLoader;

    public void DownloadStaticBundlesProgress(ulong done, ulong total, bool isStatic)
    {
        if (!isStatic)
        {
            return;
        }

        _downloadedStaticBundlesBytes = done;
        _totalStaticBundlesBytes = Math.Max(1, total);
        // This compares the numbers as they came, before the minimum of 1: a report of 0 of 0
        // shows the alternative text, not megabytes.
        ProgressBarUpdate(done == total ? core.Stage.Texts.Get("LoadingProgressText.Alternative") : Megabytes(done, total));
    }

    public void DownloadBundlesJsonProgress()
    {
        _downloadBundlesJsonTrigger = true;
        ProgressBarUpdate("");
    }

    public void DownloadGameSettingsJsonProgress()
    {
        _downloadGameSettingsJsonTrigger = true;
        ProgressBarUpdate("");
    }

    public void LoadMainPrefabProgress(float value, string text)
    {
        _mainPrefabLoader = value;
        ProgressBarUpdate(text);
    }

    public override void Close()
    {
        _downloadBundlesJsonTrigger = _downloadGameSettingsJsonTrigger = false;
        _mainPrefabLoader = 0;
        _downloadedStaticBundlesBytes = 0;
        _totalStaticBundlesBytes = 1;
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.DOWNLOAD_STATIC_BUNDLES_PROGRESS, this, DownloadStaticBundlesProgress);
        Messages.Subscribe(MsgName.DOWNLOAD_BUNDLES_JSON_PROGRESS, this, DownloadBundlesJsonProgress);
        Messages.Subscribe(MsgName.DOWNLOAD_GAME_SETTINGS_JSON_PROGRESS, this, DownloadGameSettingsJsonProgress);
        Messages.Subscribe(MsgName.LOAD_MAIN_PREFAB_PROGRESS, this, LoadMainPrefabProgress);
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        // Every state other than inProgress hides the bar.
        Messages.Send(MsgName.SHOW_PROGRESS_BAR, value == State.inProgress);
    }

    private static string Megabytes(ulong done, ulong total) =>
        core.Stage.Texts.Format("LoadingProgressText.Megabytes", "UI", Figure(done / Megabyte), Figure(total / Megabyte));

    /// <summary>
    /// The device's culture sets the separators: 1572864 bytes are 1.5 megabytes, shown as 1.50 in
    /// English.
    /// </summary>
    private static string Figure(double value) => value.ToString("N2", CultureInfo.GetCultureInfo(core.Stage.Device.Facts.Culture));

    private void ProgressBarUpdate(string text)
    {
        // With both documents read, 50 of 200 bytes loaded and the main screen half done, this is
        // 0.15 + 0.05 + 0.05 + 0.6 * 0.25 = 0.4. The cast to float comes before the division, as
        // whole numbers would give 0 until the last byte.
        var value = MainScreenShare * _mainPrefabLoader
            + (_downloadBundlesJsonTrigger ? DocumentShare : 0)
            + (_downloadGameSettingsJsonTrigger ? DocumentShare : 0)
            + BundlesShare * ((float)_downloadedStaticBundlesBytes / _totalStaticBundlesBytes);
        Messages.Send(MsgName.PROGRESS_BAR_VALUE, value, text);
    }
}
