/*
 * Waits for a press on a tagged element inside an open popup of the given type.
 */
namespace Velmora.Game;

public sealed class WaitPopupClickNode : WaitClickNode
{
    public PopupTypes PopupType { get; set; }

    public PopupActions PopupActions { get; set; }

    protected override void Start() => GetOpenPopup(PopupType, popup => WaitIn(popup.Object));

    protected override void Release()
    {
        base.Release();
        // Only this action sends HUD_BLOCK_INPUT with false on release.
        if (PopupActions == PopupActions.UpgradeWithNoCoins)
        {
            Messages.Send(MsgName.HUD_BLOCK_INPUT, false, Tutorial);
        }
    }
}
