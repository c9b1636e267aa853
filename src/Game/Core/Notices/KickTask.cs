namespace Velmora.Game;

/// <summary>The player went on playing on another device.</summary>
public sealed class KickTask : NoticeTask
{
    public void TryLogin() => state = State.ended;

    protected override void Init() => Messages.Subscribe(MsgName.KICK_POPUP_ACTION, this, TryLogin);

    protected override void Show() => Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.PlayingOnAnotherDevicePopup);
}
