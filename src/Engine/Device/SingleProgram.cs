using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Velmora.Engine;

/// <summary>
/// The right to a data folder, which one running program at a time has. Two on one folder would each go on with a copy of
/// their own, and what one saves would be lost.
/// </summary>
public sealed class SingleProgram : IDisposable
{
    private const int MostWordBytes = 4096;

    /// <summary>With a program that does not answer.</summary>
    internal static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(2);

    private readonly FileStream _lock;
    private readonly string _folder;
    private readonly CancellationTokenSource _stop = new();

    private SingleProgram(string folder)
    {
        _folder = folder;
        Directory.CreateDirectory(folder);
        _lock = new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
    }

    /// <summary>The right to the folder; null when the program that runs with it has come forward instead.</summary>
    /// <param name="word">For the other program; empty when there is nothing to tell.</param>
    /// <exception cref="IOException">Another program has the folder, or it cannot be written to.</exception>
    /// <exception cref="UnauthorizedAccessException">The folder cannot be written to.</exception>
    public static SingleProgram? Take(string folder, string word = "")
    {
        try
        {
            return new(folder);
        }
        catch (IOException)
        {
            // One that is closing answers no more, and is gone by the time the call is given up.
            return CallForward(folder, word) ? null : new(folder);
        }
    }

    /// <summary>Has the program that runs with the folder come forward; false when there is none.</summary>
    private static bool CallForward(string folder, string word)
    {
        try
        {
            using var call = new NamedPipeClientStream(".", PipeOf(folder), PipeDirection.InOut, PipeOptions.CurrentUserOnly);
            call.Connect(Patience);
            call.Write(Encoding.UTF8.GetBytes(word));
            return true;
        }
        catch (Exception error) when (error is IOException or TimeoutException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Does something whenever another start finds this program, and hears what it has to say.</summary>
    public async void OnCalled(Action<string> comeForward)
    {
        try
        {
            while (true)
            {
                await using var caller = new NamedPipeServerStream(
                    PipeOf(_folder), PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
                await caller.WaitForConnectionAsync(_stop.Token).ConfigureAwait(false);
                comeForward(await Hear(caller).ConfigureAwait(false));
            }
        }
        catch (OperationCanceledException)
        {
            // The program ends.
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "Another start will not bring this window forward");
        }
    }

    /// <summary>Whoever says nothing, or goes on and on, has said nothing.</summary>
    private static async Task<string> Hear(NamedPipeServerStream caller)
    {
        using var patience = new CancellationTokenSource(Patience);
        var bytes = new byte[MostWordBytes + 1];
        try
        {
            var length = await caller.ReadAtLeastAsync(bytes, bytes.Length, throwOnEndOfStream: false, patience.Token).ConfigureAwait(false);
            return length > MostWordBytes ? "" : Encoding.UTF8.GetString(bytes, 0, length);
        }
        catch (Exception error) when (error is OperationCanceledException or IOException)
        {
            return "";
        }
    }

    /// <summary>The program ends, so another start had better wait for the folder.</summary>
    public void IgnoreCalls() => _stop.Cancel();

    public void Dispose()
    {
        _stop.Cancel();
        _lock.Dispose();
    }

    /// <summary>Short, for some systems allow little more.</summary>
    private static string PipeOf(string folder) =>
        "velmora-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))).AsSpan(0, 8));
}
