/*
 * Ranks players by stars when the client asks for a board, and answers with a call chosen by the
 * type. Type 1 ranks bots and the game's first players, other types rank the friends; the player
 * himself is added to both.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The leaderboards of stars.</summary>
internal sealed class Leaders(Player player) : Feature(player)
{
    public const int BoardLength = 50;

    public static AccountPart Part { get; } = new AccountPart<Leaders>(player => player.Leaders)
    {
        Requests =
        {
            { "reqLiderBoard", (Leaders leaders, int type) => leaders.Show(type) },
        },
    };

    private void Show(int type)
    {
        var isGlobal = type == 1;
        // He is left out here because he is appended below, and would otherwise stand on the board
        // twice.
        var ids = isGlobal
            ? Bots.Regular.Concat(Game.FirstPlayers(BoardLength).Where(id => id != Player.DbId))
            : Player.Friends.List.Select(friend => friend.DbId);
        var places = ids.Append(Player.DbId).Select(Player.Look).OfType<Neighbour>().OrderByDescending(user => user.Stars).ToList();
        var board = places.Take(BoardLength).Select(user => ToPlace(user, "stars", user.Stars));
        if (isGlobal)
        {
            // His place is looked up in the whole ranking, not the cut board, so it can be beyond
            // 50.
            Call("onReqGlobalLiderBoard", board, places.FindIndex(user => user.DbId == Player.DbId) + 1);
        }
        else
        {
            Call(type == 0 ? "onReqFriendsLiderBoard" : "onReqEventLiderBoard", board);
        }
    }

    public static Dictionary<string, object> ToPlace(Neighbour user, string score, uint amount) => new()
    {
        ["user_dbid"] = user.DbId,
        ["icon"] = user.Icon,
        ["name"] = user.Name,
        [score] = amount,
    };
}
