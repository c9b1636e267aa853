namespace Velmora.Engine;

/// <summary>
/// Adds up all that sounds. The sound device asks for samples on a thread of its own while the game starts and stops voices,
/// so everything here happens under one lock, briefly and without garbage.
/// </summary>
internal sealed class Mixer
{
    public const int Rate = 48_000;

    private const int MostVoices = 96;

    /// <summary>Up to here a sample passes unchanged; what is louder is pressed below full level.</summary>
    private const float Knee = 0.8f;

    private readonly Lock _lock = new();
    private readonly Voice[] _voices = new Voice[MostVoices];
    private long _lastId;
    private float _master = 1f;
    private float _heardMaster = 1f;
    private bool _paused;

    public float Volume
    {
        get => _master;
        set
        {
            lock (_lock)
            {
                _master = value;
            }
        }
    }

    /// <summary>Everything halts and goes on from where it was.</summary>
    public bool Paused
    {
        get => _paused;
        set
        {
            lock (_lock)
            {
                _paused = value;
            }
        }
    }

    /// <summary>Starts a voice and returns its number.</summary>
    public long Start(SoundClip clip, MusicStream? music, object owner, float volume, bool loop, float fadeIn = 0)
    {
        lock (_lock)
        {
            ref var voice = ref _voices[FreePlace()];
            voice = new Voice
            {
                Id = ++_lastId,
                Clip = clip,
                Music = music,
                Owner = owner,
                Volume = volume,
                Heard = fadeIn > 0 ? 0 : volume,
                Loop = loop,
                Fade = fadeIn > 0 ? 0 : 1,
            };
            voice.FadeTo(1, fadeIn);
            return voice.Id;
        }
    }

    public bool IsPlaying(long id)
    {
        lock (_lock)
        {
            var at = Find(id);
            return at >= 0 && !_voices[at].Ending;
        }
    }

    public void SetVolume(long id, float volume)
    {
        lock (_lock)
        {
            if (Find(id) is >= 0 and var at)
            {
                _voices[at].Volume = volume;
            }
        }
    }

    public void SetPaused(long id, bool paused)
    {
        lock (_lock)
        {
            if (Find(id) is >= 0 and var at)
            {
                _voices[at].Paused = paused;
            }
        }
    }

    public void SetLoop(long id, bool loop)
    {
        lock (_lock)
        {
            if (Find(id) is >= 0 and var at)
            {
                _voices[at].Loop = loop;
            }
        }
    }

    public void Stop(long id, float fadeOut = 0)
    {
        lock (_lock)
        {
            if (Find(id) is >= 0 and var at)
            {
                _voices[at].End(fadeOut);
            }
        }
    }

    /// <summary>Stops all voices of an owner, or every voice.</summary>
    public void StopAll(object? owner = null)
    {
        lock (_lock)
        {
            for (var i = 0; i < _voices.Length; i++)
            {
                if (_voices[i].Clip is not null && (owner is null || _voices[i].Owner == owner))
                {
                    _voices[i].End(0);
                }
            }
        }
    }

    /// <summary>Fills a buffer of stereo samples with what sounds next.</summary>
    public void Mix(Span<float> buffer)
    {
        buffer.Clear();
        lock (_lock)
        {
            var target = _paused ? 0 : _master;
            if (_paused && _heardMaster == 0)
            {
                return;
            }

            for (var i = 0; i < _voices.Length; i++)
            {
                if (_voices[i].Clip is not null && !_voices[i].Add(buffer))
                {
                    _voices[i] = default;
                }
            }

            Finish(buffer, target);
            _heardMaster = target;
        }
    }

    /// <summary>Lets time pass where nobody listens.</summary>
    public void Skip(int frames)
    {
        lock (_lock)
        {
            for (var i = 0; i < _voices.Length && !_paused; i++)
            {
                if (_voices[i].Clip is not null && !_voices[i].Skip(frames))
                {
                    _voices[i] = default;
                }
            }
        }
    }

    private void Finish(Span<float> buffer, float target)
    {
        var frames = buffer.Length / 2;
        var change = (target - _heardMaster) / Math.Max(1, frames);
        for (var i = 0; i < buffer.Length; i++)
        {
            var sample = buffer[i] * (_heardMaster + (change * (i >> 1)));
            var loud = MathF.Abs(sample);
            buffer[i] = loud <= Knee ? sample : MathF.CopySign(Knee + ((1 - Knee) * MathF.Tanh((loud - Knee) / (1 - Knee))), sample);
        }
    }

    private int Find(long id)
    {
        for (var i = 0; id != 0 && i < _voices.Length; i++)
        {
            if (_voices[i].Id == id)
            {
                return i;
            }
        }

        return -1;
    }

    /// <summary>An empty place, or that of the oldest voice that would end by itself.</summary>
    private int FreePlace()
    {
        var oldest = 0;
        for (var i = 0; i < _voices.Length; i++)
        {
            if (_voices[i].Clip is null)
            {
                return i;
            }

            if (!_voices[i].Loop && (_voices[oldest].Loop || _voices[i].Id < _voices[oldest].Id))
            {
                oldest = i;
            }
        }

        return oldest;
    }
}
