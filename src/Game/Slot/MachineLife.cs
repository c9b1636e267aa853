using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// The moving parts of the machine's case: gears and portal turn with the reels, wings beat, and the lamps say how things stand:
/// they doze, chase each other, tremble before a big result and flash for a win.
/// </summary>
public sealed class MachineLife : Behaviour
{
    private const float DozeSpeed = 0.1f;
    private const float NearMissSpeed = 1.7f;

    // At rest it only stirs now and then: what moves must be painted anew.
    private const float StirEvery = 6.5f;
    private const float StirSeconds = 0.55f;
    private const int DozingFrames = 6;

    private SlotsWindow? _window;
    private float _speed = DozeSpeed;
    private float _turn;
    private float _lampTime;
    private float _cheerSeconds;
    private float _restSeconds;
    private int _shownStep = -1;

    /// <summary>Neighbours turn against each other.</summary>
    public List<SceneObject> gears { get; set; } = [];

    public SceneObject? portal { get; set; }

    public List<SceneObject> wings { get; set; } = [];

    /// <summary>The lights, one for each lamp, in the order they chase each other.</summary>
    public List<Picture> lamps { get; set; } = [];

    /// <summary>All lamps flash for a while.</summary>
    public void Cheer(float seconds) => _cheerSeconds = seconds;

    protected override void OnStart() => _window = Object.GetInParents<SlotsWindow>();

    protected override void OnUpdate()
    {
        var seconds = Clock.Delta;
        var machine = _window?.slotMachine;
        var isSpinning = machine is { spinnersAreSpinning: true };
        var isHolding = isSpinning && machine is { isNearMiss: true, midController.ReadyToSpin: true };
        _cheerSeconds = Math.Max(0, _cheerSeconds - seconds);
        _restSeconds = isSpinning ? 0 : (_restSeconds + seconds) % StirEvery;
        var isStirring = _restSeconds > StirEvery - StirSeconds;
        var wanted = isHolding ? NearMissSpeed : isSpinning || isStirring || _cheerSeconds > 0 ? 1 : DozeSpeed;
        _speed += (wanted - _speed) * Math.Min(1, seconds * 5);
        Turn(seconds);
        Light(seconds, isSpinning, isHolding);
    }

    private void Turn(float seconds)
    {
        _turn += _speed * seconds;
        var isDozing = _speed < DozeSpeed * 1.2f;
        if (!isDozing || Clock.Frame % DozingFrames == 0)
        {
            portal?.LocalRotation = -_turn * 200 % 360;
        }

        if (isDozing)
        {
            return;
        }

        for (var i = 0; i < gears.Count; i++)
        {
            gears[i].LocalRotation = (i % 2 == 0 ? -1 : 1) * _turn * 170 % 360;
        }

        // Both wings beat upwards, the left one is the right one's mirror image.
        var beat = MathF.Sin(_turn * 11) * 9 * Math.Min(1, _speed - DozeSpeed);
        foreach (var wing in wings)
        {
            wing.LocalRotation = wing.LocalScale.X < 0 ? -beat : beat;
        }
    }

    private void Light(float seconds, bool isSpinning, bool isHolding)
    {
        _lampTime += seconds * (_cheerSeconds > 0 || isHolding ? 14 : isSpinning ? 16 : 1.6f);
        var step = (int)_lampTime;
        if (step == _shownStep)
        {
            return;
        }

        _shownStep = step;
        for (var i = 0; i < lamps.Count; i++)
        {
            var isOn = _cheerSeconds > 0 ? step % 2 == 0
                : isHolding ? (i + step) % 2 == 0
                : isSpinning ? (i - step) % 4 == 0
                : (i + step) % 2 == 0;
            lamps[i].Enabled = isOn;
        }
    }
}
