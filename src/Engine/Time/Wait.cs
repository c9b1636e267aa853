namespace Velmora.Engine;

/// <summary>What a timed routine waits for before it goes on.</summary>
public readonly struct Wait
{
    internal enum Kind
    {
        NextFrame,
        EndOfFrame,
        Seconds,
        RealSeconds,
        Until,
        Routine,
    }

    private Wait(Kind what, double seconds = 0, Func<bool>? condition = null, Routine? routine = null)
    {
        What = what;
        Amount = seconds;
        Condition = condition;
        Inner = routine;
    }

    internal Kind What { get; }

    internal double Amount { get; }

    internal Func<bool>? Condition { get; }

    internal Routine? Inner { get; }

    public static Wait NextFrame => default;

    /// <summary>Until everything else of this frame has run.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    public static Wait Seconds(double gameSeconds) => new(Kind.Seconds, gameSeconds);

    public static Wait RealSeconds(double seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Until the condition holds; it is asked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Until, condition: condition);

    /// <summary>Until another routine has ended.</summary>
    public static Wait For(Routine routine) => new(Kind.Routine, routine: routine);
}
