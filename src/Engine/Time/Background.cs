namespace Velmora.Engine;

/// <summary>
/// What is done beside the steps: requests, downloads, files on their way to the disk. Whoever makes steps faster than time passes
/// can wait for it.
/// </summary>
public sealed class Background
{
    private int _underway;

    /// <summary>So much is not done yet. What came of the rest is on the disk, or has its turn in the next step.</summary>
    public int Underway => Volatile.Read(ref _underway);

    /// <summary>Works on another thread. Who awaits it in a step goes on in a later one.</summary>
    public Task<T> Run<T>(Func<Task<T>> work)
    {
        Begin();
        var done = new TaskCompletionSource<T>();
        Task.Run(async () =>
        {
            try
            {
                done.SetResult(await work().ConfigureAwait(false));
            }
            catch (Exception error)
            {
                done.TrySetException(error);
            }

            // Only now is whoever waits on the way back into a step.
            End();
        });
        return done.Task;
    }

    public Task<T> Run<T>(Func<T> work) => Run(() => Task.FromResult(work()));

    internal void Begin() => Interlocked.Increment(ref _underway);

    internal void End(int count = 1) => Interlocked.Add(ref _underway, -count);
}
