/*
 * Shows the maintenance notice when it starts and ends on the message sent after its popup has
 * closed.
 */
namespace Velmora.Game;

/// <summary>Maintenance.</summary>
public sealed class TechnicalWorksTask : NoticeTask
{
    public void TechnicalWorksPopupAction() => state = State.ended;

    protected override void Init() => Messages.Subscribe(MsgName.TECHNICAL_WORKS_POPUP_ACTION, this, TechnicalWorksPopupAction);

    protected override void Show() => Show(new TechnicalWorksState());
}
