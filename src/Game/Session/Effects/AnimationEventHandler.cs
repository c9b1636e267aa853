namespace Velmora.Game;

/// <summary>Lets animations play the game's sounds, which respect the player's switch.</summary>
public sealed class AnimationEventHandler : Behaviour
{
    public void PlayOneShotSound(string audioName)
    {
        if (audioName.Length > 0)
        {
            AudioController.Instance?.PlayOneShot(audioName);
        }
    }
}
