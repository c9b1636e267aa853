namespace Velmora.Engine;

/// <summary>Turns the time that has passed into whole steps of a sixtieth of a second.</summary>
internal sealed class StepPacer
{
    /// <summary>A machine that falls further behind runs slower instead of trying to catch up.</summary>
    private const int MostAtOnce = 4;

    /// <summary>Seconds.</summary>
    public const double Step = 1.0 / 60;

    /// <summary>A frame this close to a whole step counts as one, so that a 60 Hz monitor gets one step each frame.</summary>
    private const double Tolerance = 0.0015;

    private double _owed;

    /// <summary>Seconds until the next step is due.</summary>
    public double Wait => Math.Max(0, Step - _owed);

    public int StepsFor(double seconds)
    {
        _owed += Math.Abs(seconds - Step) < Tolerance ? Step : seconds;
        var steps = (int)((_owed + 1e-9) / Step);
        if (steps > MostAtOnce)
        {
            _owed = 0;
            return MostAtOnce;
        }

        _owed = Math.Max(0, _owed - (steps * Step));
        return steps;
    }
}
