/*
 * Shows the picture and name of the account's current world, and on closing requests the reward
 * and gives input back to the map.
 */
namespace Velmora.Game;

/// <summary>A world is finished; closing it asks for the world's reward.</summary>
public sealed class CompleteWorldPopup : Popup, IBotPlayed
{
    [FromTemplate] public Picture worldIcon { get; set; } = null!;

    [FromTemplate] public Text _description { get; set; } = null!;

    private static int World => GameManager.account!.currentWorldId;

    public override void Init()
    {
        worldIcon.Sprite = MapPictures.World(World);
        base.Init();
        _description.Value = Stage.Texts.Format("CompleteWorldPopu.Description", "UI", MapPictures.WorldName(World));
    }

    public override void Close()
    {
        // Asks only while the account has no world reward yet; a missing account is skipped too.
        if (GameManager.account is { HasWorldReward: false } account)
        {
            account.reqWorldComplete();
        }

        // The map blocks its input before it sends for this popup, so closing has to lift the
        // block.
        gameManager?.mapWindow?.ActivateInputBlocker(false);
        base.Close();
    }

    public void BotAction() => Close();

    public void Share() => SharingManager.Tell(
        Account.ShareTrigger.WorldComplete, "Share.7FBPostDetails", MapPictures.WorldName(World), $"worlds/w{World + 1}_puzzle_full_share");
}
