namespace Velmora.Game;

/// <summary>The bar over the machine fills with the player's finds, and pays.</summary>
public sealed class FuelbarFUEPopup : Popup
{
    /// <summary>What the tutorial does next; runs once.</summary>
    public Action? closeAction { get; set; }

    public override void Open()
    {
        base.Open();
        GameManager.account?.reqMFBCheck(0);
    }

    public void ClosePopupByClick()
    {
        var action = closeAction;
        closeAction = null;
        action?.Invoke();
        Close();
    }
}
