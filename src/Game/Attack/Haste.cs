namespace Velmora.Game;

/// <summary>
/// Lets the player hurry what he can only watch: after a tap, time runs fast to the end of that part of the show. So all of it happens,
/// in its order, and who shows something only says how long.
/// </summary>
public sealed class Haste : IStageSystem
{
    private const float Fast = 8;

    /// <summary>Seconds of each part that are seen in any case: the second half of a double tap means none of them.</summary>
    private const double Sight = 0.25;

    private PointerInput? _input;
    private int _shows;
    private double _began;
    private float? _usual;

    /// <summary>Something is shown until the handle is disposed.</summary>
    /// <param name="isNews">Worth seeing by itself: it takes another tap to hurry it.</param>
    public static IDisposable Watch(Behaviour owner, bool isNews = true)
    {
        var haste = owner.Stage.System<Haste>();
        haste._input = owner.Stage.Input;
        haste._shows++;
        if (isNews)
        {
            haste.BeginPart(owner.Clock);
        }

        return new Show(haste, owner.Clock);
    }

    public void Update(Clock clock)
    {
        if (_shows > 0 && _usual is null && _input!.WasPressed && clock.RealNow >= _began + Sight && !FUEManager.Instance.IsPlaying())
        {
            _usual = clock.TimeScale;
            clock.TimeScale *= Fast;
        }
    }

    private void BeginPart(Clock clock)
    {
        _began = clock.RealNow;
        clock.TimeScale = _usual ?? clock.TimeScale;
        _usual = null;
    }

    private sealed class Show(Haste haste, Clock clock) : IDisposable
    {
        private bool _isOver;

        public void Dispose()
        {
            if (!_isOver)
            {
                _isOver = true;
                haste._shows--;
                if (haste._shows == 0)
                {
                    haste.BeginPart(clock);
                }
            }
        }
    }
}
