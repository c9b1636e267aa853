/*
 * Shows the notice about new game settings when it starts and ends once its button's message
 * arrives, which closes nothing itself.
 */
namespace Velmora.Game;

/// <summary>New game settings need a fresh start.</summary>
public sealed class UpdateGameSettingsTask : NoticeTask
{
    public void UpdateGameSettingsPopupAction() => state = State.ended;

    protected override void Init() => Messages.Subscribe(MsgName.UPDATE_GAME_SETTINGS_POPUP_ACTION, this, UpdateGameSettingsPopupAction);

    protected override void Show() => Show(new UpdateGameSettingsState());
}
