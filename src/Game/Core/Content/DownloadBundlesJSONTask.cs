/*
 * Supplies the bundle list's version, file name, address and parser to DownloadDocumentTask, which
 * decides between memory, the kept copy and a download.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Brings the list of bundles.</summary>
public sealed class DownloadBundlesJSONTask : DownloadDocumentTask
{
    protected override int WantedVersion => (int)core.environmentSettings.bundlesJSONVersion;

    protected override int KeptVersion
    {
        get => core.localStorage!.GetLastBundleJsonVersion(core.environmentSettings.GetEnvironmentType());
        set => core.localStorage!.SetLastBundleJsonVersion(core.environmentSettings.GetEnvironmentType(), value);
    }

    protected override bool IsInMemory => core.BundlesSettings is not null;

    protected override GameMessage ProgressMessage => MsgName.DOWNLOAD_BUNDLES_JSON_PROGRESS;

    /// <summary>
    /// The version is part of the name, so a copy of version 7 is Bundles_7.json and is not found
    /// once version 8 is wanted.
    /// </summary>
    public override string GetFileLocation() => Path.Combine(GetDirectory(), $"Bundles_{WantedVersion}.json");

    public override string GetAddress()
    {
        // Placeholders in the configured address are filled by position: {0} build version, {1}
        // platform, {2} graphics quality, {3} wanted version.
        var address = string.Format(
            CultureInfo.InvariantCulture,
            core.gs.CurrentEnvironmentType.bundlesJsonURL,
            core.gs.buildVersion,
            core.gs.GetPlatformType(),
            core.gs.GetGraphycQuality(),
            WantedVersion);

        // As an error, so that it reaches the log of servers that take errors only.
        Log.Error(address);
        return address;
    }

    /// <summary>
    /// Parse runs before the assignment, so text that makes it throw leaves the old list in use.
    /// </summary>
    protected override void Install(string text) => core.BundlesSettings = BundlesSettings.Parse(text);
}
