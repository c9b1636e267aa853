namespace Velmora.Game;

/// <summary>The connection is lost: tries again by itself after some seconds.</summary>
public sealed class DisconnectTask : NoticeTask
{
    protected override (MsgName Message, string Handler)? Answer => (MsgName.DISCONNECT_POPUP_ACTION, nameof(TryLogin));

    public void TryLogin() => state = State.ended;

    protected override void Show() => Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ConnectionLostPopup);
}
