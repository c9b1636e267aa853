namespace Velmora.Game;

/// <summary>What a place earns: coins, spins and a capsule, each in a slot that shows only when there is some.</summary>
public sealed class TournamentRewardElement : Behaviour
{
    [FromTemplate] private List<Picture> Rewards = [];
    [FromTemplate] private List<Text> amounts = [];

    /// <summary>What is hidden of a slot without reward.</summary>
    [FromTemplate] private List<SceneObject> slots = [];

    /// <summary>Coins, spins, then the capsules by their kind.</summary>
    [FromTemplate] private List<Sprite> rewardSprites = [];

    public SceneObject Coins => Rewards[0].Object;

    public SceneObject Spins => Rewards[1].Object;

    public void Show(int place)
    {
        slots.ForEach(slot => slot.SetActive(false));
        if (GameManager.gameSettings?.GetURewardByPlace(place) is not { } reward)
        {
            Log.Error("UReward is null!!!!!");
            return;
        }

        ShowSlot(0, 0, reward.CoinsAmount);
        ShowSlot(1, 1, (ulong)Math.Max(0, reward.spins));
        if (reward.chest_amount > 0)
        {
            ShowSlot(2, 2 + Math.Max(0, (int)reward.chestType), (ulong)reward.chest_amount);
        }
    }

    private void ShowSlot(int slot, int picture, ulong amount)
    {
        if (amount > 0)
        {
            slots[slot].SetActive(true);
            Rewards[slot].Sprite = rewardSprites.ElementAtOrDefault(picture) ?? Rewards[slot].Sprite;
            amounts[slot].Value = EventTexts.Amount(amount);
        }
    }
}
