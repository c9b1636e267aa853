namespace Velmora.Engine;

/// <summary>A sound that was started.</summary>
/// <param name="From">The second at which it began.</param>
public readonly record struct PlayedSound(string Name, float Volume, bool Loop, long Frame, float From = 0);

/// <summary>All sound of a stage. Without a sound device everything runs the same, unheard.</summary>
public sealed class SoundPlayer
{
    private const int KeptPlays = 256;

    /// <summary>Longer sounds are forgotten when nothing plays them.</summary>
    private const float LongSeconds = 10;

    private readonly Stage _stage;
    private readonly Dictionary<string, SoundClip> _clips = [];
    private readonly Dictionary<string, WeakReference<SoundClip>> _longClips = [];
    private readonly HashSet<string> _missing = [];
    private readonly Queue<PlayedSound> _played = new(KeptPlays);
    private readonly SoundSource _effects;

    internal SoundPlayer(Stage stage)
    {
        _stage = stage;
        _effects = NewSource();
    }

    /// <summary>Master volume.</summary>
    public float Volume
    {
        get => Mixer.Volume;
        set => Mixer.Volume = value;
    }

    /// <summary>Volume of what <see cref="PlayOnce"/> starts.</summary>
    public float EffectsVolume
    {
        get => _effects.Volume;
        set => _effects.Volume = value;
    }

    /// <summary>Halts everything but what <see cref="SoundSource.SoundsOn"/>, and lets it go on from where it was.</summary>
    public bool Paused
    {
        get => Mixer.Paused;
        set => Mixer.Paused = value;
    }

    /// <summary>What was started, oldest first; only the latest are kept.</summary>
    public IReadOnlyCollection<PlayedSound> Played => _played;

    internal Mixer Mixer { get; } = new();

    /// <summary>A device takes the samples; time passes with what it has played.</summary>
    internal bool IsHeard { get; set; }

    /// <param name="soundsOn">As <see cref="SoundSource.SoundsOn"/>.</param>
    public SoundSource NewSource(bool soundsOn = false) => new(this) { SoundsOn = soundsOn };

    /// <summary>A sound of the loaded packs; a missing one is logged once and is null, which plays nothing.</summary>
    public SoundClip? Clip(string name)
    {
        if (_clips.TryGetValue(name, out var known) || (_longClips.TryGetValue(name, out var weak) && weak.TryGetTarget(out known)))
        {
            return known;
        }

        var path = AssetPack.SoundPath(name);
        byte[]? head = null;
        AssetPack? pack = null;
        for (var i = _stage.Assets.Packs.Count - 1; i >= 0 && head is null; i--)
        {
            pack = _stage.Assets.Packs[i];
            head = pack.Bytes(path, SoundForm.HeadSize);
        }

        if (head is null || pack is null)
        {
            if (_missing.Add(name))
            {
                Log.Error($"No sound is named \"{name}\".");
            }

            return null;
        }

        try
        {
            var clip = new SoundClip(name, SoundForm.Read(head), () => pack.Bytes(path));
            if (clip.Length > LongSeconds)
            {
                _longClips[name] = new WeakReference<SoundClip>(clip);
            }
            else
            {
                _clips[name] = clip;
            }

            _missing.Remove(name);
            return clip;
        }
        catch (InvalidDataException error)
        {
            if (_missing.Add(name))
            {
                Log.Error($"The sound \"{name}\" cannot be played: {error.Message}.");
            }

            return null;
        }
    }

    /// <summary>Plays a sound once.</summary>
    public void PlayOnce(string name, float volume = 1f) => _effects.PlayOnce(Clip(name), volume * EffectsVolume);

    internal long Start(SoundClip clip, object owner, float volume, bool loop, float fadeIn = 0, bool soundsOn = false, float from = 0, float pitch = 1)
    {
        if (_played.Count == KeptPlays)
        {
            _played.Dequeue();
        }

        _played.Enqueue(new PlayedSound(clip.Name, volume, loop, _stage.Clock.Frame, from));
        return Mixer.Start(clip, IsHeard ? clip.Load(from) : null, owner, volume, loop, fadeIn, soundsOn, from, pitch);
    }

    internal void Update()
    {
        if (!IsHeard)
        {
            Mixer.Skip(Mixer.Rate / 60);
        }
    }
}
