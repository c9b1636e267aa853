namespace Velmora.Game;

/// <summary>A world is finished: the congratulation, once, and its reward.</summary>
public sealed partial class MapWindow
{
    private TReward? _worldCompleteReward;

    /// <summary>Kept by the rewards' manager before <see cref="DrawReward"/> runs for the same event.</summary>
    public void SetWorldCompleteReward(TReward reward) => _worldCompleteReward = reward;

    private void DrawReward(TReward reward)
    {
        if (reward.type == SettingRewardType.world_complete && _worldCompleteReward is { } given)
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.RewardPopup, new RewardData(given), true);
        }
    }

    /// <summary>With every other world passed there is none to choose.</summary>
    private void CheckShowCompleteWorldPopup()
    {
        if (IsNewWorldOpen && !Account.worlds.Exists(CanBeNext))
        {
            IsNewWorldOpen = false;
            TryShowCompleteWorldPopup();
        }
    }

    private void TryShowCompleteWorldPopup()
    {
        if (Account.buildings.TrueForAll(building => building.level >= Account.GetCurrentBuildingsLevelCount())
            && CheckForWorldCompletePopup(Account.currentWorldId))
        {
            ActivateInputBlocker(true);
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.CompleteWorldPopup, true);
        }
    }

    private static bool CheckForWorldCompletePopup(int worldID)
    {
        var mask = 1ul << worldID % 64;
        if (Account.CheckBitStorageComplete(BitStorageSlot.complete_slot_world, mask))
        {
            return false;
        }

        Account.reqSetBitStorage(BitStorageSlot.complete_slot_world, mask);
        return true;
    }
}
