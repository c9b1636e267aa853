namespace Velmora.Game;

/// <summary>Explains what crowns are.</summary>
public sealed class CrownsInfoPopup : Popup
{
    public override void Close()
    {
        DestroyPopup(GameUIEnum.CrownsInfoPopup);
        base.Close();
    }
}
