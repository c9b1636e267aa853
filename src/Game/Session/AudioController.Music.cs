/*
 * Keeps two kinds of music apart: loopAudio holds one looping piece, and soundtrackOneShotAudio
 * alternates two village tracks by a timer. UpdateMusicPlayers follows the player's switch, and
 * PlayMusic picks the piece from the page shown. CheckLocationSoundtrack goes through DoSound once
 * the village's bundle is cached, and DoSound restarts the play list only if another piece is due.
 * Starting a village pauses the loop, while PlayLoopSoundtrackByType leaves the village tracks
 * running, so StopLocationSoundtrack has to be called on leaving a village.
 */
namespace Velmora.Game;

/// <summary>Music: one loop for the slot machine, attacks and raids; a play list of two tracks for each village.</summary>
public sealed partial class AudioController
{
    /// <summary>Seconds in which one piece gives way to the next.</summary>
    private const float TrackCrossing = 0.4f;

    private readonly List<SoundClip> _currentLocationAudio = [];
    /// <summary>
    /// Bundles with a wait already running; a second check of the same one starts no other.
    /// </summary>
    private readonly HashSet<string> _awaitedBundles = [];
    private Routine? _nextTrack;
    /// <summary>
    /// Between calls this is the track to play next, not the one now heard.
    /// </summary>
    private int _currentSoundtrackIndex;
    private bool _canPlayLocationSoundtrack;
    private bool _locationSoundtrackIsPlaying;
    private string _currentSoundtrackName = "";

    /// <summary>Where the music of the last village broke off: a short visit hears more than its beginning.</summary>
    private (string Village, int Track, float Place) _left = ("", 0, 0);

    /// <summary>Where the slot machine's music waits while an attack or a raid has its own.</summary>
    private float _slotPlace;

    public void PlayLoopSoundtrackByType(SoundtrackType type)
    {
        if (!_isMusicOn || _soundracksData?.GetSoundtrackByType(type) is not { } name)
        {
            return;
        }

        var clip = Stage.Sound.Clip(name);
        // Village music only pauses the loop and leaves its clip, so coming back to the machine
        // resumes here.
        if (loopAudio.Clip == clip)
        {
            if (!loopAudio.IsPlaying)
            {
                loopAudio.Play(TrackCrossing);
            }

            return;
        }

        var slot = _soundracksData.GetSoundtrackByType(SoundtrackType.Slot);
        // Only the slot's own place is noted; going from an attack to a raid keeps the one noted
        // before.
        _slotPlace = loopAudio.Clip?.Name == slot ? loopAudio.Place : _slotPlace;
        if (name == slot)
        {
            loopAudio.CrossTo(clip, TrackCrossing, _slotPlace);
        }
        else
        {
            // A strike begins with its first beat.
            loopAudio.Clip = clip;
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
            // The fade must end first, or it could lower the volume again after the reset to 0.75.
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
        // The rise is timed from the call, not from the end of the fall: with 2 seconds the loop
        // is down at 0.25, starts to rise at 2 and is full at 2.9.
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

        loopAudio.Pause(TrackCrossing);
        _currentLocationAudio.Clear();
        var own = LocationClip(world, location);
        var first = own ?? Base(SoundtrackType.LocationBase_1);
        // A village without a clip of its own hears LocationBase_1 in both places; otherwise its
        // clip alternates with LocationBase_2.
        var second = own is null ? first : Base(SoundtrackType.LocationBase_2);
        if (first is null || second is null)
        {
            return;
        }

        _currentLocationAudio.AddRange([first, second]);
        _currentSoundtrackName = first.Name;
        _canPlayLocationSoundtrack = _locationSoundtrackIsPlaying = true;
        (_currentSoundtrackIndex, var place) = _left.Village == first.Name ? (_left.Track, _left.Place) : (0, 0);
        PlayNextLocationTrack(place);
    }

    public void StopLocationSoundtrack()
    {
        if (_locationSoundtrackIsPlaying)
        {
            // The index was already turned to the next track: while track 0 plays it is 1, so 1 -
            // 1 notes track 0.
            _left = (_currentSoundtrackName, 1 - _currentSoundtrackIndex, soundtrackOneShotAudio.Place);
        }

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

    /// <summary>
    /// World 2, location 5 asks for L_C_soundtrack_meta_w2_l5 under LocationAudio/World_2.
    /// </summary>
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
        // The same village checked again plays on unbroken. Without a clip it does restart, but
        // the stop has just noted the base track's place, so it takes up from there.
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

    /// <param name="from">The second at which it begins.</param>
    private void PlayNextLocationTrack(float from)
    {
        // A stop empties the list, so this guards the index below.
        if (!_canPlayLocationSoundtrack)
        {
            return;
        }

        var clip = _currentLocationAudio[_currentSoundtrackIndex];
        soundtrackOneShotAudio.CrossTo(clip, TrackCrossing, from);
        _currentSoundtrackIndex = 1 - _currentSoundtrackIndex;
        _nextTrack?.Stop();
        // Only the rest of the clip is waited for: 90 seconds begun at 30 give way after 60. Later
        // tracks begin at 0.
        _nextTrack = After(clip.Length - from, () => PlayNextLocationTrack(0));
    }
}
