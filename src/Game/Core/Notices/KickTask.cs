namespace Velmora.Game;

/// <summary>The player went on playing on another device.</summary>
public sealed class KickTask : NoticeTask
{
    protected override (MsgName Message, string Handler)? Answer => (MsgName.KICK_POPUP_ACTION, nameof(TryLogin));

    public void TryLogin() => state = State.ended;

    protected override void Show() => Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.PlayingOnAnotherDevicePopup);
}
