namespace Velmora.Game;

/// <summary>Waits for the maker's logo, which runs by itself.</summary>
public sealed class TembricLogoTask : AppTaskBase
{
    public void TembricLogoEnded() => state = State.ended;

    protected override void Init() => Messages.Subscribe(MsgName.LOGO_ENDED, this, TembricLogoEnded);
}
