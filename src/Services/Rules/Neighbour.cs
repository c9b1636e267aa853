/*
 * Holds one view of a player or bot and turns it into the keyed dictionaries sent to a client;
 * ToEnemy nests the result of ToUserInfo under user_info, so a key changed there changes both.
 */
namespace Velmora.Services;

/// <summary>Another player, bot or not, as he looks to the one who asks.</summary>
internal sealed record Neighbour(
    ulong DbId,
    string Name,
    string Icon,
    int Level,
    ulong Coins,
    uint Buildings,
    int World,
    int Location,
    uint Stars)
{
    public Dictionary<string, object> ToUserInfo() => new()
    {
        ["dbid"] = DbId,
        ["name"] = Name,
        ["icon"] = Icon,
        ["level"] = Level,
        ["coins"] = Coins,
    };

    public Dictionary<string, object> ToEnemy() => new()
    {
        ["user_info"] = ToUserInfo(),
        ["current_buildings"] = Buildings,
        ["current_location_id"] = Location,
        ["current_world_id"] = World,
    };
}
