/*
 * Asks for the intro popup by message and gets it back in ReturnPopup, which opens it. The popup
 * and the inProgress state may come in either order: isCanShowSpine remembers that the state came
 * first, and the animation starts once both are there.
 */
namespace Velmora.Game;

/// <summary>Keeps the character intro on the screen, under every notice, until the game opens.</summary>
public sealed class CharacterAnimationTask : AppTaskBase
{
    private CharactersAnimationPopup? popup;
    private bool isCanShowSpine;

    public void ReturnPopup(Popup returned)
    {
        // Heard once only: a later answer with a popup of another type would fail the cast below.
        Messages.Unsubscribe(MsgName.RETURN_CORE_POPUP, ReturnPopup);
        popup = (CharactersAnimationPopup)returned;
        popup.Open();
        if (isCanShowSpine)
        {
            Messages.Send(MsgName.LOGO_SHOWSPINE);
        }
    }

    public override void Close()
    {
        isCanShowSpine = false;
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.CharacterAnimationPopup);
    }

    protected override void Init()
    {
        // Subscribed before asking, because the request goes out at once and its answer may come
        // during the call.
        Messages.Subscribe(MsgName.RETURN_CORE_POPUP, this, ReturnPopup);
        Messages.SendImmidiatly(MsgName.GET_CORE_POPUP, CoreUIEnum.CharacterAnimationPopup);
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value != State.inProgress)
        {
            return;
        }

        if (popup is { IsOpen: true })
        {
            Messages.Send(MsgName.LOGO_SHOWSPINE);
        }
        else
        {
            isCanShowSpine = true;
        }
    }
}
