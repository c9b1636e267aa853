/*
 * Supplies the settings document's version, file name, address and parser to DownloadDocumentTask,
 * which runs the steps and handles failures.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Brings the settings document.</summary>
public sealed class DownloadGameSettingsJSONTask : DownloadDocumentTask
{
    protected override int WantedVersion => (int)core.environmentSettings.gameSettingsJSONVersion;

    /// <summary>
    /// Kept per environment, so a version stored for one does not count as the copy of another.
    /// </summary>
    protected override int KeptVersion
    {
        get => core.localStorage!.GetLastGameSettingsJsonVersion(core.environmentSettings.environment);
        set => core.localStorage!.SetLastGameSettingsJsonVersion(core.environmentSettings.environment, value);
    }

    protected override bool IsInMemory => GameManager.gameSettings is not null;

    protected override GameMessage ProgressMessage => MsgName.DOWNLOAD_GAME_SETTINGS_JSON_PROGRESS;

    public override string GetFileLocation() => Path.Combine(GetDirectory(), $"game_settings_{WantedVersion}.json");

    /// <summary>
    /// Both address parts are joined before formatting, so {0}, the wanted version, may stand in
    /// either.
    /// </summary>
    public override string GetAddress() => string.Format(
        CultureInfo.InvariantCulture,
        core.gs.CurrentEnvironmentType.bundlesURL + core.gs.CurrentEnvironment.GameSettingsJsonURL,
        WantedVersion);

    /// <summary>
    /// Text that FromJson rejects by throwing never reaches Install().
    /// </summary>
    protected override void Install(string text) => GameSettings.FromJson(text).Install();
}
