namespace Velmora.Game;

/// <summary>Music: one loop for the slot machine, attacks and raids; a play list of two tracks for each village.</summary>
public sealed partial class AudioController
{
    /// <summary>Seconds in which one village track gives way to the next.</summary>
    private const float TrackCrossing = 0.4f;

    private readonly List<SoundClip> _currentLocationAudio = [];
    private readonly HashSet<string> _awaitedBundles = [];
    private Routine? _nextTrack;
    private int _currentSoundtrackIndex;
    private bool _canPlayLocationSoundtrack;
    private bool _locationSoundtrackIsPlaying;
    private string _currentSoundtrackName = "";

    public void PlayLoopSoundtrackByType(SoundtrackType type)
    {
        if (!_isMusicOn || _soundracksData?.GetSoundtrackByType(type) is not { } name)
        {
            return;
        }

        loopAudio.Clip = Stage.Sound.Clip(name);
        if (!loopAudio.IsPlaying)
        {
            loopAudio.Play();
        }
    }

    /// <summary>Lets the loop fade away and another one take its place.</summary>
    public void PlaySoundtrackWithVolumeDecrease(SoundtrackType type)
    {
        const float Seconds = 0.5f;
        var fade = Tween.Value(Object, _loopAudioVolume, 0.1f, Seconds, volume => loopAudio.Volume = volume);
        After(Seconds, () =>
        {
            fade.Kill();
            loopAudio.Volume = _loopAudioVolume;
            PlayLoopSoundtrackByType(type);
        });
    }

    /// <summary>The music falls silent for a moment: what comes then is heard twice as loud.</summary>
    public void HoldBreath(float seconds)
    {
        const float Quiet = 0.06f;
        Tween.Value(Object, _loopAudioVolume, Quiet, 0.25f, volume => loopAudio.Volume = volume);
        After(seconds, () => Tween.Value(Object, Quiet, _loopAudioVolume, 0.9f, volume => loopAudio.Volume = volume));
    }

    /// <summary>Plays a village's own music, as soon as its bundle is there.</summary>
    public void CheckLocationSoundtrack(int world, int location)
    {
        var resources = Core.Instance.resourceManager;
        var bundle = resources.GetLocationBundleName(world, location);
        if (resources.IsBundleCached(bundle))
        {
            DoSound(LocationClip(world, location), world, location);
        }
        else if (_awaitedBundles.Add(bundle))
        {
            StartRoutine(WaitForBundle(bundle, world, location));
        }
    }

    public void PlaySoundtrackByLocationID(int world, int location)
    {
        if (!_isMusicOn)
        {
            return;
        }

        loopAudio.Pause();
        _currentLocationAudio.Clear();
        var own = LocationClip(world, location);
        var first = own ?? Base(SoundtrackType.LocationBase_1);
        var second = own is null ? first : Base(SoundtrackType.LocationBase_2);
        if (first is null || second is null)
        {
            return;
        }

        _currentLocationAudio.AddRange([first, second]);
        _currentSoundtrackName = first.Name;
        _currentSoundtrackIndex = 0;
        _canPlayLocationSoundtrack = _locationSoundtrackIsPlaying = true;
        PlayNextLocationTrack();
    }

    public void StopLocationSoundtrack()
    {
        _nextTrack?.Stop();
        _locationSoundtrackIsPlaying = _canPlayLocationSoundtrack = false;
        _currentLocationAudio.Clear();
        soundtrackOneShotAudio.CrossTo(null, TrackCrossing);
    }

    public void UpdateMusicPlayers()
    {
        if (_isMusicOn)
        {
            PlayMusic();
        }
        else
        {
            StopMusic();
        }
    }

    public void PlayMusic()
    {
        if (_windowsManager?.currentState == WindowsManager.States.Slot)
        {
            PlayLoopSoundtrackByType(SoundtrackType.Slot);
        }
        else if (_windowsManager?.currentState == WindowsManager.States.Village && GameManager.account is { } account)
        {
            var (world, location) = account.ShownLocation;
            PlaySoundtrackByLocationID(world, location);
        }
    }

    public void StopMusic()
    {
        loopAudio.Stop();
        StopLocationSoundtrack();
    }

    private static SoundClip? LocationClip(int world, int location)
    {
        var resources = Core.Instance.resourceManager;
        return resources.GetLocationSoundtrackAsset<SoundClip>(
            resources.GetLocationBundleName(world, location),
            $"LocationAudio/World_{world}",
            $"L_C_soundtrack_meta_w{world}_l{location}",
            "ogg");
    }

    private SoundClip? Base(SoundtrackType type) =>
        _soundracksData?.GetSoundtrackByType(type) is { } name ? Stage.Sound.Clip(name) : null;

    private void DoSound(SoundClip? clip, int world, int location)
    {
        if (clip is null || !_locationSoundtrackIsPlaying || clip.Name != _currentSoundtrackName)
        {
            StopLocationSoundtrack();
            PlaySoundtrackByLocationID(world, location);
        }
    }

    private IEnumerator<Wait> WaitForBundle(string bundle, int world, int location)
    {
        yield return Wait.Until(() => Core.Instance.resourceManager.IsBundleCached(bundle));
        _awaitedBundles.Remove(bundle);
        DoSound(LocationClip(world, location), world, location);
    }

    private void PlayNextLocationTrack()
    {
        if (!_canPlayLocationSoundtrack)
        {
            return;
        }

        var clip = _currentLocationAudio[_currentSoundtrackIndex];
        soundtrackOneShotAudio.CrossTo(clip, TrackCrossing);
        _currentSoundtrackIndex = 1 - _currentSoundtrackIndex;
        _nextTrack?.Stop();
        _nextTrack = After(clip.Length, PlayNextLocationTrack);
    }
}
