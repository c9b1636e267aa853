namespace Velmora.Game;

/// <summary>The time for the island bonus is over.</summary>
public sealed class CompleteIslandEventTimeUpPopup : Popup
{
    [FromTemplate] private Text islandName = null!;
    [FromTemplate] private Text islandNameDesc = null!;
    [FromTemplate] private Picture islandIcon = null!;

    public override void Init()
    {
        gameManager?.windowsManager?.slotsWindow?.islandBonusButton?.Hide();
        base.Init();
        if (GameSettings.IslandState is { } state)
        {
            if (state.worldID < 0)
            {
                // The bonus was over before the player has heard of it.
                state.NotePlace();
            }

            islandName.Value = state.locName;
            islandNameDesc.Value = Stage.Texts.Format("CompleteIslandBonusPopup.TimeUp.Desc", "UI", state.locName);
            islandIcon.Sprite = MapPictures.Island(state.worldID - 1, state.locID - 1);
        }
    }

    public override void Close()
    {
        if (IsOpen && Core.Instance.localStorage?.user is { } storage)
        {
            // Once its event is over there is nothing to settle, and the next may offer the same island.
            if (GameSettings.IsIslandEventOn(storage.islandEvent))
            {
                GameManager.account?.reqIslandEventComplete(false, storage.islandEvent.id);
            }

            storage.islandEvent.Reset();
            storage.SaveAll();
            GameManager.account?.analyticsIslandBonusStatus(IslandBonusStep.TimeUp, 0);
        }

        base.Close();
    }
}
