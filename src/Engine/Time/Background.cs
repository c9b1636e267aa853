namespace Velmora.Engine;

/// <summary>
/// Work that goes on beside the steps: requests, downloads, files on their way to the disk. Whoever makes steps faster than real time
/// can wait for it.
/// </summary>
public sealed class Background
{
    private int _underway;

    /// <summary>How many pieces of work are not done yet. The results of the others are on the disk, or arrive in the next step.</summary>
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

            // Not earlier: now the result is on its way into the next step.
            End();
        });
        return done.Task;
    }

    public Task<T> Run<T>(Func<T> work) => Run(() => Task.FromResult(work()));

    internal void Begin() => Interlocked.Increment(ref _underway);

    internal void End(int count = 1) => Interlocked.Add(ref _underway, -count);
}
