/*
 * Holds the texts, picture index and button behaviour of the notices. Those built on AnsweredState
 * send their message and then close, while the others decide for themselves whether to close and
 * whom to tell.
 */
namespace Velmora.Game;

/// <summary>Maintenance. It is answered only once the notice is gone.</summary>
public sealed class TechnicalWorksState() : NoticeState("ErrorsPopup.Technicalworks", "ErrorsPopup.Btn.Retry", 1)
{
    /// <summary>
    /// The message goes out in the completion callback, so the task that waits for it cannot end
    /// while the popup is still closing.
    /// </summary>
    protected override void OnClick() => popup?.Close(() => Messages.Send(MsgName.TECHNICAL_WORKS_POPUP_ACTION));
}

/// <summary>This build is too old: the way to the store stays open.</summary>
public sealed class HardUpdateState() : NoticeState("ErrorsPopup.HardUpdate", "ErrorsPopup.Btn.Update", 2)
{
    /// <summary>
    /// Does not close the popup, so the button can be pressed again after the player returns from
    /// the link.
    /// </summary>
    protected override void OnClick() => popup?.Stage.Device.OpenLink(Core.Instance.gs.updatePlayMarketURL);
}

public sealed class SomethingWentWrongState()
    : AnsweredState("ErrorsPopup.SomethingWentWrong", "ErrorsPopup.Btn.Close", 0, MsgName.SOMETHING_WENT_WRONG_POPUP_ACTION);

public sealed class UpdateGameSettingsState()
    : AnsweredState("ErrorsPopup.UpdateGameSettings", "ErrorsPopup.Btn.Update", 1, MsgName.UPDATE_GAME_SETTINGS_POPUP_ACTION);

public sealed class AuthorizeFailState()
    : AnsweredState("ErrorsPopup.AuthorizeFail", "ErrorsPopup.Btn.Close", 0, MsgName.AUTHORIZE_FAIL_POPUP_ACTION);

public sealed class NotFreeSpaceState()
    : AnsweredState("OutOfMemory.Description", "OutOfMemory.Button", 0, MsgName.NOT_FREE_SPACE_POPUP_ACTION);

public sealed class BundlesLoadFailState() : NoticeState("ErrorsPopup.BundlesLoadFailed", "ErrorsPopup.Btn.Retry", 0)
{
    /// <summary>
    /// Only closes: no message is sent.
    /// </summary>
    protected override void OnClick() => popup?.Close();
}
