namespace Velmora.Game;

/// <summary>Plays the game's sounds.</summary>
public sealed class AudioController : Behaviour
{
    private const string SoundsOffKey = "IsSoundsOff";

    public static AudioController? Instance { get; private set; }

    /// <summary>Plays an effect by name, unless the player has switched sounds off.</summary>
    public void PlayOneShot(string clipName)
    {
        if (Stage.Device.Preferences.GetInt(SoundsOffKey) == 0)
        {
            Stage.Sound.PlayOnce(clipName);
        }
    }

    /// <summary>Does not look at the player's switch: the caller does.</summary>
    public void PlaySpecificClip(string clip, float volume) => Stage.Sound.PlayOnce(clip, volume);

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed() => Instance = Instance == this ? null : Instance;
}
