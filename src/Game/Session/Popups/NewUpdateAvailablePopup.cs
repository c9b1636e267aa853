namespace Velmora.Game;

/// <summary>Tells of a new version.</summary>
public sealed class NewUpdateAvailablePopup : Popup
{
    public void Upgrade() => Close();
}
