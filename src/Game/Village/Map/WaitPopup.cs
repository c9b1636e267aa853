namespace Velmora.Game;

/// <summary>Asks whether to leave a visited location that is not finished.</summary>
public sealed class WaitPopup : Popup
{
    private TravelButtonHUD? Travel => gameManager?.hudManager?.travelHud;

    public void Yes()
    {
        Travel?.Hide();
        GameManager.account!.reqChangeViewWorld(-1, -1);
        Close();
    }

    public void No()
    {
        Travel?.Show();
        Close();
    }
}
