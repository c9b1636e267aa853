/*
 * Pairs a friend count with a chance; attack and raid have separate lists.
 */
namespace Velmora.GameData;

public record FriendTargetChance
{
    public int friends_count { get; set; }
    public int chance { get; set; }
}
