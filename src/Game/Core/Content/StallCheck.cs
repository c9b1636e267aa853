namespace Velmora.Game;

/// <summary>Finds out that a running download no longer moves.</summary>
internal sealed class StallCheck
{
    private float _loadTime;
    private int _frames;
    private long _received;

    public bool IsStalled { get; private set; }

    /// <summary>Call it in every frame of the download.</summary>
    public void Frame(float seconds, long received)
    {
        _loadTime += seconds;
        _frames++;
        if (_loadTime < CoreConstants.CHECK_TIMEOUT_TIME)
        {
            return;
        }

        // After a few long frames only, it was the program that stood still.
        IsStalled = received <= _received && _frames > CoreConstants.MIN_FRAME_COUNT;
        (_loadTime, _frames, _received) = (0, 0, received);
    }
}
