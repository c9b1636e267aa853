/*
 * A reward kept under an id, one entry of push_rewards.
 */
namespace Velmora.GameData;

public record PushRewardData
{
    public int id { get; set; }
    public UReward ureward { get; set; } = new();
}
