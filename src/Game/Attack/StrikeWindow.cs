/*
 * Common part of the windows over a target's village: subclasses fill in name and avatar through
 * ShowTarget, and StolenRewardText dims the village while its coins are in the middle.
 */
namespace Velmora.Game;

/// <summary>Lies over another player's village and says whose it is.</summary>
public abstract class StrikeWindow : Window
{
    [FromTemplate] public Picture avatar { get; set; } = null!;

    [FromTemplate] public Text userName { get; set; } = null!;

    [FromTemplate] public SceneObject _blackBackground { get; set; } = null!;

    /// <summary>Dims the village behind what stands in front.</summary>
    public void ShowRewardTextBackground(bool needShow)
    {
        // Ends a fade-out that may still run, whose completion would switch off the background
        // just shown.
        Tween.Kill(_blackBackground);
        if (needShow)
        {
            _blackBackground.SetActive(true);
            // StolenRewardText makes itself the last sibling after this call, which puts it above
            // the dimming.
            _blackBackground.SetAsLastSibling();
            Tween.Fade(_blackBackground, 0.55f, 0.35f);
        }
        else
        {
            Tween.Fade(_blackBackground, 0, 0.25f).OnComplete(() => _blackBackground.SetActive(false));
        }
    }

    protected void ShowTarget(Account.TUserInfo target)
    {
        userName.Value = Stage.Texts.Player(target.name);
        avatar.Sprite = ImageLoader.Avatar(-1);
        AvatarPicture.Show(avatar, target.icon, target.dbid);
    }
}
