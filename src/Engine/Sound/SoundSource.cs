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
    private bool _paused;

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
    public bool IsPlaying => !_paused && _player.Mixer.IsPlaying(_track);

    /// <summary>Plays the track from its start, or goes on with a paused one.</summary>
    public void Play()
    {
        if (_paused && _player.Mixer.IsPlaying(_track))
        {
            _paused = false;
            _player.Mixer.SetPaused(_track, false);
            return;
        }

        Stop();
        if (_clip is not null)
        {
            _track = _player.Start(_clip, this, _volume, _loop, soundsOn: SoundsOn);
        }
    }

    public void Pause()
    {
        _paused = _player.Mixer.IsPlaying(_track);
        _player.Mixer.SetPaused(_track, true);
    }

    public void Stop()
    {
        _player.Mixer.Stop(_track);
        _track = 0;
        _paused = false;
    }

    /// <summary>Fades the track out while another one comes in.</summary>
    public void CrossTo(SoundClip? clip, float seconds)
    {
        _player.Mixer.Stop(_track, seconds);
        _track = 0;
        _paused = false;
        _clip = clip;
        if (clip is not null)
        {
            _track = _player.Start(clip, this, _volume, _loop, seconds, SoundsOn);
        }
    }

    /// <summary>Plays a sound once, over everything else that this source plays.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1f)
    {
        if (clip is not null)
        {
            _player.Start(clip, _effects, volume, loop: false, soundsOn: SoundsOn);
        }
    }

    /// <summary>Stops what <see cref="PlayOnce"/> started.</summary>
    public void StopEffects() => _player.Mixer.StopAll(_effects);
}
