namespace Velmora.Engine;

/// <summary>What an advert plays. It begins by itself; its last picture stays.</summary>
public sealed class AdvertScene : Behaviour
{
    private SoundSource? _sound;

    /// <summary>How long it runs.</summary>
    public float Seconds { get; set; } = 10;

    /// <summary>For events of its animation: the game's own sounds are halted meanwhile.</summary>
    public void Play(string sound)
    {
        _sound ??= Stage.Sound.NewSource(soundsOn: true);
        _sound.PlayOnce(Stage.Sound.Clip(sound), Stage.Sound.EffectsVolume);
    }

    protected override void OnDestroyed() => _sound?.StopEffects();
}
