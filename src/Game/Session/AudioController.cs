namespace Velmora.Game;

/// <summary>
/// Plays all sound of the game: effects by name, and the music of the screen shown. Silent until the data of the game is there.
/// </summary>
public sealed partial class AudioController : Behaviour
{
    public const string SoundsOffKey = "IsSoundsOff";

    /// <summary>What the loop returns to after a fade.</summary>
    private const float _loopAudioVolume = 0.75f;

    private SoundSource loopAudio = null!;
    private SoundSource oneShotAudio = null!;
    private SoundSource soundtrackOneShotAudio = null!;
    private AudioDataSO? _audioData;
    private SoundtracksDataSO? _soundracksData;
    private WindowsManager? _windowsManager;
    private bool _isMusicOn;
    private bool _isSoundOn;

    public static AudioController? Instance { get; private set; }

    public void Init()
    {
        LoadAudioData();
        if (Core.Instance.localStorage is { } storage)
        {
            _isMusicOn = storage.isMusicOn;
            _isSoundOn = storage.isSoundsOn;
            MuteButtons();
        }
    }

    public void SetManager(WindowsManager? windowsManager) => _windowsManager = windowsManager;

    /// <summary>Plays an effect over all others, unless the player has switched sounds off.</summary>
    /// <param name="pitch">2 is an octave higher.</param>
    public void PlayOneShot(string clipName, float pitch = 1)
    {
        if (_isSoundOn && _audioData?.GetAudioByName(clipName) is { } row)
        {
            oneShotAudio.PlayOnce(Stage.Sound.Clip(row.clip), row.volumeScale, pitch);
        }
    }

    /// <summary>Does not look at the player's switch: the caller does.</summary>
    public void PlaySpecificClip(SoundClip? clip, float volume) => oneShotAudio.PlayOnce(clip, volume);

    public void StopOneShotAudio() => oneShotAudio.StopEffects();

    /// <summary>Puts an effect on the loop without playing it.</summary>
    public void PlayLoop(string clipName)
    {
        if (_audioData?.GetAudioByName(clipName) is { } row)
        {
            loopAudio.Clip = Stage.Sound.Clip(row.clip);
        }
    }

    public bool IsMusicOn() => _isMusicOn;

    public bool IsSoundOn() => _isSoundOn;

    public void SwitchMusic(bool on)
    {
        if (on != _isMusicOn)
        {
            _isMusicOn = on;
            if (Core.Instance.localStorage is { } storage)
            {
                storage.isMusicOn = on;
            }

            UpdateMusicPlayers();
        }
    }

    public void SwitchSound(bool on)
    {
        if (on != _isSoundOn)
        {
            _isSoundOn = on;
            MuteButtons();
            if (Core.Instance.localStorage is { } storage)
            {
                storage.isSoundsOn = on;
            }

            Stage.Device.Preferences.Set(SoundsOffKey, on ? 0 : 1);
        }
    }

    /// <summary>Halts everything that sounds while an advert shows, and lets it go on afterwards.</summary>
    public void StopAllSounds(bool paused) => Stage.Sound.Paused = paused;

    protected override void OnCreated()
    {
        Instance = this;
        loopAudio = Stage.Sound.NewSource();
        loopAudio.Loop = true;
        loopAudio.Volume = _loopAudioVolume;
        oneShotAudio = Stage.Sound.NewSource();
        soundtrackOneShotAudio = Stage.Sound.NewSource();
        soundtrackOneShotAudio.Volume = _loopAudioVolume;
        // Each track rings on into its own beginning until the next has come in.
        soundtrackOneShotAudio.Loop = true;
        Messages.Subscribe(MsgName.DOWNLOAD_STATIC_BUNDLES_COMPLETE, this, Init);
    }

    protected override void OnDestroyed()
    {
        Instance = Instance == this ? null : Instance;
    }

    /// <summary>Buttons and animations sound by themselves; the player's switch holds for them too.</summary>
    private void MuteButtons() => Stage.Sound.EffectsVolume = _isSoundOn ? 1 : 0;

    private void LoadAudioData()
    {
        var resources = Core.Instance.resourceManager;
        _audioData = resources.GetResource<AudioDataSO>(nameof(AudioDataSO));
        if (_audioData is null)
        {
            Log.Error("AudioDataSO not found");
        }

        _soundracksData = resources.GetResource<SoundtracksDataSO>(nameof(SoundtracksDataSO));
        if (_soundracksData is null)
        {
            Log.Error("SoundtracksDataSO not found");
        }
    }
}
