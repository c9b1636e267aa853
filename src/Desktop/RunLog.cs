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

    private readonly Lock _lock = new();
    private StreamWriter? _file;
    private readonly bool _isVerbose;

    public RunLog(string folder, bool isVerbose)
    {
        _isVerbose = isVerbose;
        var path = Path.Combine(folder, Name);
        try
        {
            Directory.CreateDirectory(folder);
            if (File.Exists(path))
            {
                File.Move(path, Path.Combine(folder, "Velmora.previous.log"), overwrite: true);
            }

            _file = new StreamWriter(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0)) { AutoFlush = true };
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

    private void Write(LogType type, string message, string stackTrace)
    {
        if (type is LogType.Exception && !_isVerbose)
        {
            Console.Error.WriteLine(message);
        }

        lock (_lock)
        {
            _file?.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} {type,-9} {message}"));
            if (type is LogType.Exception)
            {
                _file?.WriteLine(stackTrace);
            }
        }
    }
}
