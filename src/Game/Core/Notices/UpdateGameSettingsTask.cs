namespace Velmora.Game;

/// <summary>New game settings need a fresh start.</summary>
public sealed class UpdateGameSettingsTask : NoticeTask
{
    protected override (MsgName Message, string Handler)? Answer => (MsgName.UPDATE_GAME_SETTINGS_POPUP_ACTION, nameof(UpdateGameSettingsPopupAction));

    public void UpdateGameSettingsPopupAction() => state = State.ended;

    protected override void Show() => Show(new UpdateGameSettingsState());
}
