namespace Velmora.Game;

/// <summary>Every world is done.</summary>
public sealed class EndOfContentPopup : Popup, IBotPlayed
{
    public void BotAction() => Close();
}
