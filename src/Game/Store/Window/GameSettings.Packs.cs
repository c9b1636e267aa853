namespace Velmora.Game;

/// <summary>What the packs of coins and spins hold.</summary>
public sealed partial class GameSettings
{
    /// <summary>A pack's coins or spins at the player's level; null when the settings do not tell.</summary>
    public long? GetPackAmount(StoreOffer offer) => offer.entity_type == SettingRewardEntityType.coins
        ? (long?)AtLevel(reward_coins.Find(row => row.id == offer.entity_id)?.data)
        : AtLevel(reward_spins.Find(row => row.id == offer.entity_id)?.data);

    /// <summary>Beyond its end a table goes on with its last entry.</summary>
    private static T? AtLevel<T>(List<T>? data)
        where T : struct =>
        data is { Count: > 0 } ? data[Math.Min(GameManager.account?.level ?? 0, data.Count - 1)] : null;
}
