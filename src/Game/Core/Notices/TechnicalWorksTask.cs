namespace Velmora.Game;

/// <summary>Maintenance.</summary>
public sealed class TechnicalWorksTask : NoticeTask
{
    protected override (MsgName Message, string Handler)? Answer => (MsgName.TECHNICAL_WORKS_POPUP_ACTION, nameof(TechnicalWorksPopupAction));

    public void TechnicalWorksPopupAction() => state = State.ended;

    protected override void Show() => Show(new TechnicalWorksState());
}
