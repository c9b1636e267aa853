/*
 * Presents the stored result of a tournament. Init fills in the symbols, the reward and, if there
 * is a picture for it, the avatar; Show and Hide switch the view, and the reward animation is
 * triggered separately.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>How a result looks; each kind of place has a view of its own.</summary>
public abstract class TournamentWinnerElement : Behaviour
{
    private Picture? avatar;

    /// <summary>Unwraps the reward.</summary>
    private Animator? _rewardAnimator;

    [FromTemplate] private Text symbols = null!;
    [FromTemplate] private CanvasGroup Group = null!;

    [FromTemplate] public TournamentRewardElement Rewards { get; set; } = null!;

    public virtual void Init()
    {
        var account = GameManager.account!;
        // Without a stored result this is the default value, and the label shows 0 symbols.
        var result = account.TournamentResult.GetValueOrDefault();
        symbols.Value = result.Symbols.ToString(CultureInfo.CurrentCulture);
        Rewards.Show((int)result.Place);
        if (avatar is not null)
        {
            AvatarPicture.ShowAnew(avatar, account.icon, account.dbid);
        }
    }

    public void Show() => SetVisible(true);

    public void Hide() => SetVisible(false);

    public void ShowOpenRewardAnimation() => _rewardAnimator?.SetTrigger("openTrigger");

    private void SetVisible(bool visible)
    {
        Object.SetActive(visible);
        // Set together with the active state, so Show works whatever alpha the group had.
        Group.Alpha = visible ? 1 : 0;
    }
}
