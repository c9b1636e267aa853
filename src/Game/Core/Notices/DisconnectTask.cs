namespace Velmora.Game;

/// <summary>The connection is lost: tries again by itself after some seconds.</summary>
public sealed class DisconnectTask : NoticeTask
{
    public void TryLogin() => state = State.ended;

    protected override void Init() => Messages.Subscribe(MsgName.DISCONNECT_POPUP_ACTION, this, TryLogin);

    protected override void Show() => Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ConnectionLostPopup);
}
