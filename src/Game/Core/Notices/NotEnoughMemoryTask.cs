namespace Velmora.Game;

/// <summary>There is no room for the game's content; the notice's button ends the program.</summary>
public sealed class NotEnoughMemoryTask : NoticeTask
{
    public void NotFreeSpacePopupAction() => core.Stage.RequestClose();

    protected override void Init() => Messages.Subscribe(MsgName.NOT_FREE_SPACE_POPUP_ACTION, this, NotFreeSpacePopupAction);

    protected override void Show() => Show(new NotFreeSpaceState());
}
