namespace Velmora.Engine;

/// <summary>One sound in the mix.</summary>
internal struct Voice
{
    private const float ToUnit = 1f / 32768f;

    public long Id;
    public SoundClip? Clip;

    /// <summary>Where the samples of music come from.</summary>
    public MusicStream? Music;

    public object? Owner;
    public float Volume;

    /// <summary>Level at the end of the last buffer; the next glides from here, so that no change clicks.</summary>
    public float Heard;

    /// <summary>When it was started, in the mixer's frames.</summary>
    public long Started;

    /// <summary>A little more or less than 1 makes it higher or deeper.</summary>
    public float Speed;

    /// <summary>In the frames of its clip.</summary>
    public double Position;

    public float Fade;
    public bool Loop;

    /// <summary>Does not halt with all others.</summary>
    public bool SoundsOn;

    public bool Ending;

    private float _fadeTarget;
    private float _fadeASecond;

    public void FadeTo(float target, float seconds)
    {
        _fadeTarget = target;
        _fadeASecond = seconds > 0 ? MathF.Abs(target - Fade) / seconds : float.PositiveInfinity;
    }

    public void End(float seconds)
    {
        Ending = true;
        FadeTo(0, seconds);
    }

    /// <summary>Adds the next samples to a stereo buffer; false when the voice has ended.</summary>
    /// <param name="buffer">Left and right in turn.</param>
    /// <param name="room">The level that other sounds leave it.</param>
    /// <param name="allHalt">Everything is paused.</param>
    public bool Add(Span<float> buffer, float room, bool allHalt)
    {
        var isPaused = allHalt && !SoundsOn;
        var frames = buffer.Length / 2;
        Music?.KeepAhead();
        var samples = Clip!.Samples;
        if (Music is null ? samples is null : Music.Ready < frames)
        {
            // Still loading: it starts when it is there.
            return !Ending;
        }

        if (isPaused && Heard == 0)
        {
            return !Ending;
        }

        Glide(frames);
        var level = isPaused ? 0 : Volume * Fade * room;
        var change = (level - Heard) / frames;
        var goesOn = Music is null ? AddSamples(buffer, samples!, change) : AddMusic(buffer, Music, change);
        Heard = level;
        return goesOn && (!Ending || Fade > 0);
    }

    private bool AddMusic(Span<float> buffer, MusicStream music, float change)
    {
        var left = Loop ? int.MaxValue : Clip!.Frames - (int)Position;
        music.Add(buffer[..(2 * Math.Min(buffer.Length / 2, left))], Heard * ToUnit, change * ToUnit);
        Position = (Position + (buffer.Length / 2)) % Clip!.Frames;
        return left > buffer.Length / 2;
    }

    private bool AddSamples(Span<float> buffer, short[] samples, float change)
    {
        var stereo = Clip!.Channels == 2;
        var length = Clip.Frames;
        var step = (double)Clip.Rate / Mixer.Rate * Speed;
        for (var i = 0; i < buffer.Length / 2; i++)
        {
            var at = (int)Position;
            if (at >= length)
            {
                if (!Loop || length == 0)
                {
                    return false;
                }

                Position -= length;
                at = (int)Position;
            }

            var next = at + 1 < length ? at + 1 : Loop ? 0 : at;
            var between = (float)(Position - at);
            var gain = (Heard + (change * i)) * ToUnit;
            if (stereo)
            {
                buffer[2 * i] += gain * (samples[2 * at] + (between * (samples[2 * next] - samples[2 * at])));
                buffer[(2 * i) + 1] += gain * (samples[(2 * at) + 1] + (between * (samples[(2 * next) + 1] - samples[(2 * at) + 1])));
            }
            else
            {
                var sample = gain * (samples[at] + (between * (samples[next] - samples[at])));
                buffer[2 * i] += sample;
                buffer[(2 * i) + 1] += sample;
            }

            Position += step;
        }

        return true;
    }

    public bool Skip(int frames, bool allHalt)
    {
        if (allHalt && !SoundsOn)
        {
            return !Ending;
        }

        Glide(frames);
        Heard = Volume * Fade;
        Position += frames * (double)Clip!.Rate / Mixer.Rate;
        if (Position >= Clip.Frames)
        {
            if (!Loop || Clip.Frames == 0)
            {
                return false;
            }

            Position %= Clip.Frames;
        }

        return !Ending || Fade > 0;
    }

    private void Glide(int frames)
    {
        var most = _fadeASecond * frames / Mixer.Rate;
        Fade = MathF.Abs(_fadeTarget - Fade) <= most ? _fadeTarget : Fade + MathF.CopySign(most, _fadeTarget - Fade);
    }
}
