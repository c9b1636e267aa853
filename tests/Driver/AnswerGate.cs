namespace Velmora.Tests;

/// <summary>Where answers wait while it is shut.</summary>
internal sealed class AnswerGate
{
    private readonly ManualResetEventSlim _open = new(true);
    private int _waiting;

    /// <summary>An answer waits, and so does all that is asked after it.</summary>
    public bool IsHeld => !_open.IsSet && Volatile.Read(ref _waiting) > 0;

    public void Shut() => _open.Reset();

    public void Open() => _open.Set();

    public void Pass()
    {
        Interlocked.Increment(ref _waiting);
        _open.Wait();
        Interlocked.Decrement(ref _waiting);
    }
}
