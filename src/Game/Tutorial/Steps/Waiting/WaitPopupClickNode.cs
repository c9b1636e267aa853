namespace Velmora.Game;

public sealed class WaitPopupClickNode : WaitClickNode
{
    public PopupTypes PopupType { get; set; }

    protected override void Start() => GetPopup(PopupType, popup => WaitIn(popup.Object));
}
