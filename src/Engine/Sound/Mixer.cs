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

    /// <summary>Where many sounds together would pass this level, all grow quieter for a moment.</summary>
    private const float Ceiling = 0.9f;

    /// <summary>Effects up to this average leave the music alone: a tap on a button does not make it pump.</summary>
    private const float Unobtrusive = 0.03f;

    /// <summary>Starts of one sound within so many frames count as a crowd, such as coins that land.</summary>
    private const int Crowd = Rate / 8;

    private readonly Lock _lock = new();
    private readonly Voice[] _voices = new Voice[MostVoices];
    private long _lastId;
    private float _master = 1f;
    private float _heardMaster = 1f;
    private float _effects;
    private float _headroom = 1f;
    private long _time;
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

    /// <summary>Everything halts and goes on from where it was, but for voices that sound on.</summary>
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
    /// <param name="soundsOn">Also while all others halt.</param>
    /// <param name="from">The second of the clip at which it begins.</param>
    /// <param name="pitch">2 is an octave higher.</param>
    public long Start(SoundClip clip, MusicStream? music, object owner, float volume, bool loop, float fadeIn = 0, bool soundsOn = false, float from = 0, float pitch = 1)
    {
        lock (_lock)
        {
            var others = loop || music is not null ? 0 : CountLately(clip);
            volume /= MathF.Sqrt(1 + others);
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
                SoundsOn = soundsOn,
                Fade = fadeIn > 0 ? 0 : 1,
                Started = _time,
                Position = from * clip.Rate,
                // No two coins ring alike, unless they play a tune.
                Speed = others == 0 || pitch != 1 ? pitch : 0.97f + (0.06f * (_lastId * 0.618f % 1)),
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

    /// <summary>The second that a voice has reached.</summary>
    public float Place(long id)
    {
        lock (_lock)
        {
            return Find(id) is >= 0 and var at ? (float)(_voices[at].Position / _voices[at].Clip!.Rate) : 0;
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

    /// <summary>Stops all voices of an owner.</summary>
    public void StopAll(object owner)
    {
        lock (_lock)
        {
            for (var i = 0; i < _voices.Length; i++)
            {
                if (_voices[i].Clip is not null && _voices[i].Owner == owner)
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
            AddVoices(buffer, isMusic: false, 1);
            AddVoices(buffer, isMusic: true, MakeRoom(buffer));
            Finish(buffer, _master);
            _heardMaster = _master;
            _time += buffer.Length / 2;
        }
    }

    /// <summary>Lets time pass where nobody listens.</summary>
    public void Skip(int frames)
    {
        lock (_lock)
        {
            _time += frames;
            for (var i = 0; i < _voices.Length; i++)
            {
                if (_voices[i].Clip is not null && !_voices[i].Skip(frames, _paused))
                {
                    _voices[i] = default;
                }
            }
        }
    }

    private void AddVoices(Span<float> buffer, bool isMusic, float level)
    {
        for (var i = 0; i < _voices.Length; i++)
        {
            if (_voices[i].Clip is not null && _voices[i].Music is not null == isMusic && !_voices[i].Add(buffer, level, _paused))
            {
                _voices[i] = default;
            }
        }
    }

    /// <summary>The level of the music under the effects: it steps back while they are loud, and returns slowly.</summary>
    private float MakeRoom(ReadOnlySpan<float> effects)
    {
        var loud = 0f;
        foreach (var sample in effects)
        {
            loud += MathF.Abs(sample);
        }

        loud /= effects.Length;
        var seconds = effects.Length / 2f / Rate;
        _effects += (loud - _effects) * Math.Min(1, seconds / (loud > _effects ? 0.15f : 0.5f));
        return 1 / (1 + (5 * Math.Max(0, _effects - Unobtrusive)));
    }

    private int CountLately(SoundClip clip)
    {
        var count = 0;
        foreach (ref readonly var voice in _voices.AsSpan())
        {
            count += voice.Clip == clip && !voice.Loop && _time - voice.Started < Crowd ? 1 : 0;
        }

        return count;
    }

    private void Finish(Span<float> buffer, float target)
    {
        var frames = buffer.Length / 2;
        var peak = 0f;
        foreach (var sample in buffer)
        {
            peak = Math.Max(peak, MathF.Abs(sample) * target);
        }

        var (before, from) = (_headroom, _heardMaster * _headroom);
        _headroom = Math.Min(peak > Ceiling ? Ceiling / peak : 1, before + (frames / (0.4f * Rate)));
        // Down within a millisecond, before the peak is heard; up slowly.
        var glide = _headroom < before ? Math.Min(frames, Rate / 1000) : frames;
        var change = ((target * _headroom) - from) / Math.Max(1, glide);
        for (var i = 0; i < buffer.Length; i++)
        {
            var sample = buffer[i] * (from + (change * Math.Min(i >> 1, glide)));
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
