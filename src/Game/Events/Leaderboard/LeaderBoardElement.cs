/*
 * Fills one leaderboard row from an account's item and keeps its id and rank, by which
 * LeaderBoardPopup finds the player's own row and decides whether to pin it.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>One row of the stars' leaderboard.</summary>
public sealed class LeaderBoardElement : Behaviour
{
    private Text? raiting;

    [FromTemplate] private Picture avatar = null!;
    [FromTemplate] private Text playerName = null!;
    [FromTemplate] private Text stars = null!;

    [FromTemplate] public CanvasGroup canvasGroup { get; set; } = null!;

    public ulong dbID { get; private set; }

    public ulong rank { get; private set; }

    /// <summary>
    /// Takes the rank as given, so LeaderBoardPopup must have numbered the items before it draws
    /// them.
    /// </summary>
    public void Init(Account.TLeaderBoardItem element)
    {
        (dbID, rank) = (element.user_dbid, (ulong)element.rank);
        raiting?.Value = element.rank.ToString(CultureInfo.CurrentCulture);
        playerName.Value = Stage.Texts.Player(element.name);
        stars.Value = element.stars.ToString(CultureInfo.CurrentCulture);
        AvatarPicture.ShowAnew(avatar, element.icon, element.user_dbid);
    }
}
