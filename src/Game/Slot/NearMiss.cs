using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// Holds the player's breath: when two reels match and the last one takes its time, its window glows and a
/// sound climbs until the reel stands.
/// </summary>
public sealed class NearMiss : Behaviour
{
    private const float FadeSeconds = 0.2f;

    private SoundSource? _sound;
    private float _time;
    private bool _isOn;

    [FromTemplate] public SlotMachine slotMachine { get; set; } = null!;

    /// <summary>The light around the last reel's window.</summary>
    [FromTemplate] public CanvasGroup light { get; set; } = null!;

    public string sound { get; set; } = "near_miss_sfx";

    private bool IsDue => slotMachine is { spinnersAreSpinning: true, isNearMiss: true, leftController.ReadyToSpin: true, midController.ReadyToSpin: true }
        && slotMachine.rightController is { ReadyToSpin: false };

    protected override void OnUpdate()
    {
        if (IsDue != _isOn)
        {
            _isOn = !_isOn;
            Tween.Kill(light);
            Tween.Fade(light, _isOn ? 1 : 0, FadeSeconds);
            if (_isOn)
            {
                Begin();
            }
            else
            {
                End();
            }
        }

        if (_isOn)
        {
            _time += Clock.Delta;
            light.Object.LocalScale = new Vector2(1 + (0.02f * MathF.Sin(_time * 20)));
        }
    }

    protected override void OnDisabled()
    {
        if (_isOn)
        {
            _isOn = false;
            light.Alpha = 0;
            End();
        }
    }

    private void Begin()
    {
        _time = 0;
        foreach (var reel in new[] { slotMachine.leftController!, slotMachine.midController! })
        {
            var cell = reel._slots[reel.Target];

            // The reel has just stopped: from its squash the symbol would never recover.
            Tween.Complete(cell);
            Tween.PunchScale(cell, 0.16f, 0.5f, 7, 0.5f);
        }

        if (Stage.Device.Preferences.GetInt(AudioController.SoundsOffKey) == 0)
        {
            _sound ??= Stage.Sound.NewSource();
            _sound.Clip = Stage.Sound.Clip(sound);
            _sound.Play();
        }
    }

    private void End() => _sound?.CrossTo(null, 0.08f);
}
