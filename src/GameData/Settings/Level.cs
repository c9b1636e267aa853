namespace Velmora.GameData;

/// <summary>The economy of one location, in the order locations are played. building_prices holds one list of upgrade prices for each building.</summary>
public record Level
{
    public List<List<int>> building_prices { get; set; } = [];
    public int extra_building_price { get; set; }
    public int coins_big { get; set; }
    public int coins_package_big { get; set; }
    public int attack { get; set; }
    public int max_raid { get; set; }
    public int complete_reward_id { get; set; }
    public int failed_attack { get; set; }
    public float coin_rewards_multiplier { get; set; }
    public UReward ureward { get; set; } = new();
}
