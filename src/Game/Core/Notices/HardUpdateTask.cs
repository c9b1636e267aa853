namespace Velmora.Game;

/// <summary>This build may not play any more; nothing answers the notice.</summary>
public sealed class HardUpdateTask : NoticeTask
{
    protected override void Show() => Show(new HardUpdateState());
}
