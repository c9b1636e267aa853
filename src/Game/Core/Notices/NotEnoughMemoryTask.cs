namespace Velmora.Game;

/// <summary>There is no room for the game's content; the notice's button ends the program.</summary>
public sealed class NotEnoughMemoryTask : NoticeTask
{
    protected override (MsgName Message, string Handler)? Answer => (MsgName.NOT_FREE_SPACE_POPUP_ACTION, nameof(NotFreeSpacePopupAction));

    public void NotFreeSpacePopupAction() => core.Stage.RequestClose();

    protected override void Show() => Show(new NotFreeSpaceState());
}
