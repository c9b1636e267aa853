namespace Velmora.Game;

/// <summary>Suggests an account to a guest, and says what it brings.</summary>
public sealed class ConnectFBPopup : Popup, IBotPlayed
{
    [FromTemplate] private Text _coins = null!;
    [FromTemplate] private Text _spins = null!;

    public override void Init()
    {
        base.Init();
        ThanksPopup.Show(GameManager.gameSettings!.reward_fb_connect.ureward, _coins, _spins);
    }

    public void ConnectToFB()
    {
        if (!IsSeen)
        {
            return;
        }

        gameManager!.isTembricIDreminder = false;
        Close();
        Messages.Send(MsgName.CONNECT_TEMBRICID_POPUP_ACTION);
    }

    /// <summary>Not now: the game asks again when the player has played for a while.</summary>
    public void CloseButton()
    {
        if (gameManager!.isTembricIDreminder)
        {
            gameManager.isTembricIDreminder = false;
            gameManager.CheckForReminder();
        }

        Close();
    }

    public void BotAction() => Close();
}
