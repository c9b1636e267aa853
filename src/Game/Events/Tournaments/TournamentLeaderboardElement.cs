/*
 * Draws one player's line of the ranking. Init takes over the item and its place, fills the labels
 * and the reward view, and fades the row in if asked. SetRaiting also works alone, so a moving row
 * can show a passing place while rank keeps the one given to Init.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>One row of a tournament's leaderboard.</summary>
public sealed class TournamentLeaderboardElement : Behaviour
{
    private Text? raiting;
    private Picture? _symbol;

    [FromTemplate] private Picture avatar = null!;
    [FromTemplate] private Text playerName = null!;
    [FromTemplate] private Text symbols = null!;
    [FromTemplate] private CanvasGroup firstPosition = null!;
    [FromTemplate] private CanvasGroup secondPosition = null!;
    [FromTemplate] private CanvasGroup thirdPosition = null!;
    [FromTemplate] private CanvasGroup otherPosition = null!;
    [FromTemplate] private TournamentRewardElement rewardsList = null!;

    [FromTemplate] public CanvasGroup canvasGroup { get; set; } = null!;

    /// <summary>What moves when the row changes places; the row itself is held by its list.</summary>
    [FromTemplate] public SceneObject Body { get; set; } = null!;

    public ulong dbID { get; private set; }

    public ulong rank { get; private set; }

    /// <summary>
    /// Needs an alpha of exactly 1, so a row in the middle of its fade does not count as visible.
    /// </summary>
    public bool IsVisible => canvasGroup.Alpha == 1;

    /// <param name="needToShow">The row fades in first.</param>
    public void Init(Account.TTournamentLeaderBoardItem item, ulong place, bool needToShow, Action? onComplete)
    {
        (dbID, rank) = (item.user_dbid, place);
        SetRaiting((int)place);
        playerName.Value = Stage.Texts.Player(item.name);
        symbols.Value = item.symbols.ToString(CultureInfo.CurrentCulture);
        _symbol?.Sprite = TournamentsData.Current?.Icon ?? _symbol.Sprite;
        AvatarPicture.ShowAnew(avatar, item.icon, item.user_dbid);
        rewardsList.Show((int)place);
        if (needToShow)
        {
            Tween.Fade(canvasGroup, 1, 0.05f).OnComplete(() => onComplete?.Invoke());
        }
        else
        {
            // Without a fade the alpha stays as it is, and the callback runs before Init returns.
            onComplete?.Invoke();
        }
    }

    public void SetRaiting(int place)
    {
        CanvasGroup[] badges = [firstPosition, secondPosition, thirdPosition, otherPosition];
        for (var i = 0; i < badges.Length; i++)
        {
            // Places 1 to 3 have a badge each and the rest share the fourth: place 2 gives index
            // 1, place 57 is clamped to index 3.
            badges[i].Alpha = i == Math.Clamp(place - 1, 0, 3) ? 1 : 0;
        }

        raiting?.Value = place.ToString(CultureInfo.CurrentCulture);
    }
}
