namespace Velmora.Game;

/// <summary>Waits for the maker's logo, which runs by itself.</summary>
public sealed class TembricLogoTask : AppTaskBase
{
    public void TembricLogoEnded() => state = State.ended;

    public override void Close() => Messages.Unsubscribe(MsgName.LOGO_ENDED, this, nameof(TembricLogoEnded));

    protected override void Init() => Messages.Subscribe(MsgName.LOGO_ENDED, this, nameof(TembricLogoEnded));
}
