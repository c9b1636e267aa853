namespace Velmora.GameData;

/// <summary>A reward as the settings document promises it. Its coins are raw: players see and get them through <see cref="CoinRounding"/>.</summary>
public record UReward
{
    public int spins { get; set; }
    public PotionType potion_type { get; set; }
    public int potion_amount { get; set; }
    public StatuesType statue_type { get; set; }
    public int statue_amount { get; set; }
    public int chest_id { get; set; }
    public int chest_amount { get; set; }
    public ulong coins { get; set; }

    public override string ToString() =>
        $"spins: {spins}, coins: {coins}, potion_type: {potion_type}, potion_amount: {potion_amount}, "
        + $"statue_type: {statue_type}, statue_amount: {statue_amount}, chest_id: {chest_id} , chest_amount: {chest_amount}";
}
