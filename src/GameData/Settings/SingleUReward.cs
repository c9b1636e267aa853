/*
 * Wraps one UReward, matching settings whose reward sits under a ureward key.
 */
namespace Velmora.GameData;

public record SingleUReward
{
    public UReward ureward { get; set; } = new();
}
