using System.Globalization;
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>
/// Keeps the log of this run and the one before in the data folder. The terminal stays quiet: it tells where the log is, and
/// what broke.
/// </summary>
internal sealed class RunLog : IDisposable
{
    private const string Name = "Velmora.log";

    /// <summary>A log that grows beyond it takes the place of the one before and begins anew: no fault that repeats itself fills the disk.</summary>
    private const long MostBytes = 32 << 20;

    private readonly Lock _lock = new();
    private StreamWriter? _file;
    private readonly bool _isVerbose;
    private readonly string _folder;

    public RunLog(string folder, bool isVerbose)
    {
        (_folder, _isVerbose) = (folder, isVerbose);
        try
        {
            Directory.CreateDirectory(folder);
            _file = Begin();
            Console.WriteLine($"Velmora keeps your progress and its log in {folder}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"This run has no log: {error.Message}");
        }

        Log.ToConsole = isVerbose;
        Log.Written += Write;
    }

    public void Dispose()
    {
        Log.Written -= Write;
        Log.ToConsole = true;
        lock (_lock)
        {
            _file?.Dispose();
            _file = null;
        }
    }

    private StreamWriter Begin()
    {
        var path = Path.Combine(_folder, Name);
        if (File.Exists(path))
        {
            File.Move(path, Path.Combine(_folder, "Velmora.previous.log"), overwrite: true);
        }

        return new(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0)) { AutoFlush = true };
    }

    private void Write(LogType type, string message, string stackTrace)
    {
        if (type is LogType.Exception && !_isVerbose)
        {
            Console.Error.WriteLine(message);
        }

        lock (_lock)
        {
            if (_file?.BaseStream.Length > MostBytes)
            {
                StartOver();
            }

            _file?.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} {type,-9} {message}"));
            if (type is LogType.Exception)
            {
                _file?.WriteLine(stackTrace);
            }
        }
    }

    private void StartOver()
    {
        _file!.Dispose();
        _file = null;
        try
        {
            _file = Begin();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log ends here: {error.Message}");
        }
    }
}
