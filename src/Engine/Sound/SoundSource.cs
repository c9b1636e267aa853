namespace Velmora.Engine;

/// <summary>
/// Something that sounds: one track at a time, and any number of effects over it.
/// </summary>
public sealed class SoundSource
{
    private readonly SoundPlayer _player;
    private readonly object _effects = new();
    private SoundClip? _clip;
    private long _track;
    private float _volume = 1f;
    private bool _loop;

    /// <summary>Where a paused track goes on.</summary>
    private float _place;

    internal SoundSource(SoundPlayer player) => _player = player;

    /// <summary>The track. Setting another one stops the old and waits for <see cref="Play"/>.</summary>
    public SoundClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip != value)
            {
                Stop();
                _clip = value;
            }
        }
    }

    /// <summary>Volume of the track; above 1 it grows louder than it was made.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            _player.Mixer.SetVolume(_track, value);
        }
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            _player.Mixer.SetLoop(_track, value);
        }
    }

    /// <summary>It is heard while everything else is paused.</summary>
    public bool SoundsOn { get; init; }

    /// <summary>The track sounds: it was started, is not paused and has not ended.</summary>
    public bool IsPlaying => _player.Mixer.IsPlaying(_track);

    /// <summary>How many seconds of the track have been heard.</summary>
    public float Place => IsPlaying ? _player.Mixer.Place(_track) : _place;

    /// <summary>Plays the track from its start, or goes on with a paused one.</summary>
    public void Play(float fadeIn = 0)
    {
        var place = _place;
        Stop();
        Start(fadeIn, place);
    }

    public void Pause(float fadeOut = 0)
    {
        var place = Place;
        Stop(fadeOut);
        _place = place;
    }

    public void Stop(float fadeOut = 0)
    {
        _player.Mixer.Stop(_track, fadeOut);
        (_track, _place) = (0, 0);
    }

    /// <summary>Fades the track out while another one comes in.</summary>
    /// <param name="from">The second at which the other one begins.</param>
    public void CrossTo(SoundClip? clip, float seconds, float from = 0)
    {
        Stop(seconds);
        _clip = clip;
        Start(seconds, from);
    }

    /// <summary>Plays a sound once, over everything else that this source plays.</summary>
    /// <param name="pitch">2 is an octave higher.</param>
    public void PlayOnce(SoundClip? clip, float volume = 1f, float pitch = 1f)
    {
        if (clip is not null)
        {
            _player.Start(clip, _effects, volume, loop: false, soundsOn: SoundsOn, pitch: pitch);
        }
    }

    /// <summary>Stops what <see cref="PlayOnce"/> started.</summary>
    public void StopEffects() => _player.Mixer.StopAll(_effects);

    private void Start(float fadeIn, float from)
    {
        if (_clip is not null)
        {
            _track = _player.Start(_clip, this, _volume, _loop, fadeIn, SoundsOn, from);
        }
    }
}
