/*
 * Shows the popup's amount; the result of ShowBase picks between a combo with its sound half a
 * second later and a plain coin sound at once.
 */
namespace Velmora.Game;

/// <summary>The amount in the popup that ends an attack or a raid.</summary>
public sealed class RewardPopupStolenText : MultipliedText
{
    [FromTemplate] public SceneObject _glowParticleEffect { get; set; } = null!;

    public void Show(long rewardAmount)
    {
        if (ShowBase(rewardAmount))
        {
            After(0.5, () =>
            {
                AudioController.Instance?.PlayOneShot("sfx_bonus_reward");
                PlayCombo();
            });
        }
        else
        {
            AudioController.Instance?.PlayOneShot("sfx_coins_text_reward");
        }
    }

    /// <summary>
    /// StrikeResultPopup calls this on closing and for an amount of zero.
    /// </summary>
    public void HideParticleEffect() => _glowParticleEffect.SetActive(false);
}
