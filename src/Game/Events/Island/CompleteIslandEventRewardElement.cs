namespace Velmora.Game;

/// <summary>What an island bonus holds: a slot each for coins, spins and potions, of which only the filled ones show.</summary>
public sealed class CompleteIslandEventRewardElement : Behaviour
{
    [FromTemplate] public List<Picture> Rewards { get; set; } = null!;

    [FromTemplate] public List<Text> amounts { get; set; } = null!;

    /// <summary>Coins, spins, then potions by their kind.</summary>
    [FromTemplate] public List<Sprite> rewardSprites { get; set; } = null!;

    /// <param name="coins">As they were promised.</param>
    public void SetRewards(UReward? reward, long coins)
    {
        if (reward is null)
        {
            Log.Error("UReward is null!!!!!");
            return;
        }

        Fill(0, 0, coins);
        Fill(1, 1, reward.spins);
        Fill(2, 2 + (int)reward.potion_type, reward.potion_amount);
    }

    private void Fill(int slot, int sprite, long amount)
    {
        if (amount > 0)
        {
            Rewards[slot].Object.Parent!.SetActive(true);
            Rewards[slot].Sprite = rewardSprites.ElementAtOrDefault(sprite) ?? Rewards[slot].Sprite;
            amounts[slot].Value = BoxRewardElement.ConvertToString(amount);
        }
    }
}
