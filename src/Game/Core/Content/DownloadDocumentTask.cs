using System.Text.Json;

namespace Velmora.Game;

/// <summary>
/// Brings a versioned document of the content host into memory: what is there already, else this device's copy, else
/// a download.
/// </summary>
public abstract class DownloadDocumentTask : AppTaskBase
{
    private WebRequestDownloaderUtil? _downloader;

    /// <summary>The version on its way; a newer one may be announced meanwhile.</summary>
    private int _asked;

    /// <summary>The version that the servers want this client to use.</summary>
    protected abstract int WantedVersion { get; }

    /// <summary>The version of the copy on this device; -1 for none.</summary>
    protected abstract int KeptVersion { get; set; }

    protected abstract bool IsInMemory { get; }

    protected abstract GameMessage ProgressMessage { get; }

    public static string GetDirectory() => LocalFiles.EnvironmentFolder;

    /// <summary>The copy on this device.</summary>
    public abstract string GetFileLocation();

    public abstract string GetAddress();

    public override void Close() => StopDownload();

    /// <summary>Puts the document into use; false, with <see cref="AppTaskBase.error"/> set, when it is none.</summary>
    public bool ConvertStringToObject(string text)
    {
        try
        {
            Install(text);
            return true;
        }
        catch (JsonException failure)
        {
            error = "Cant parse json: " + failure.Message;
            Log.Error(error);
            Log.Error(text);
            return false;
        }
    }

    /// <exception cref="JsonException">The text is no such document. What was in use stays.</exception>
    protected abstract void Install(string text);

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        StopDownload();
        if (value == State.inProgress)
        {
            DownloadOrRead();
        }
    }

    private void DownloadOrRead()
    {
        subState = SubState.fullEnd;
        error = "";
        if (KeptVersion == WantedVersion)
        {
            if (IsInMemory)
            {
                subState = SubState.notFullEnd;
                state = State.ended;
                return;
            }

            if (ReadKept())
            {
                End();
                return;
            }
        }

        _downloader = new WebRequestDownloaderUtil(core, GetAddress(), CoreConstants.DOWNLOAD_TIME_DELAY, OnDownloadSuccess);
        _asked = WantedVersion;
    }

    /// <summary>An unreadable copy goes away: the download after it brings a sound one.</summary>
    private bool ReadKept()
    {
        var file = GetFileLocation();
        if (!File.Exists(file))
        {
            return false;
        }

        try
        {
            var text = LocalFiles.ReadText(file, out var isPlain);
            if (ConvertStringToObject(text))
            {
                if (isPlain)
                {
                    Keep(text);
                }

                return true;
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Exception(failure, $"{Path.GetFileName(file)} cannot be read and is downloaded again");
        }

        LocalFiles.Delete(file);
        return false;
    }

    private void OnDownloadSuccess(bool success, string text)
    {
        _downloader = null;
        if (!success)
        {
            error = text;
            state = State.fail;
        }
        else if (ConvertStringToObject(text))
        {
            if (_asked == WantedVersion && Keep(text))
            {
                KeptVersion = _asked;
            }

            End();
        }
        else
        {
            state = State.fail;
        }
    }

    private void End()
    {
        error = "";
        Messages.Send(ProgressMessage);
        state = State.ended;
    }

    private bool Keep(string text)
    {
        try
        {
            LocalFiles.WriteText(GetFileLocation(), text);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Exception(failure, "The document is used but not kept");
            return false;
        }
    }

    private void StopDownload()
    {
        _downloader?.Stop();
        _downloader = null;
    }
}
