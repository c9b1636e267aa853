namespace Velmora.Engine;

/// <summary>The one source of time for everything on a stage. It only moves when the stage is stepped.</summary>
public sealed class Clock
{
    /// <summary>Length of one step: updates run sixty times a second whatever the monitor does.</summary>
    public const float Step = 1f / 60f;

    /// <summary>How fast game time runs against real time; 0 freezes animations and game-time waits.</summary>
    public float TimeScale { get; set; } = 1f;

    /// <summary>Game seconds of the current step.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds of the current step.</summary>
    public float RealDelta { get; private set; }

    /// <summary>Game seconds since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Real seconds since the start.</summary>
    public double RealNow { get; private set; }

    public long Frame { get; private set; }

    internal void Advance(float realSeconds)
    {
        RealDelta = realSeconds;
        Delta = realSeconds * TimeScale;
        RealNow += RealDelta;
        Now += Delta;
        Frame++;
    }
}
