/*
 * Turns one tab of the settings on or off by its panel, texts, angles and parent. SettingsPopup
 * calls EnableTab on its whole list, with true for the chosen type.
 */
namespace Velmora.Game;

/// <summary>A tab of the settings. The selected one lies before the panel, the others behind it.</summary>
public sealed class SettingsTabButton : Behaviour
{
    private SceneObject? _panel;
    private SceneObject? _container;
    private SceneObject? _root;
    private SceneObject? _selectedText;
    private SceneObject? _unselectedText;
    private List<SceneObject> _angles = [];
    private bool _currentState;

    public SettingsPopup.SettingTabTypes Type { get; set; }

    public void EnableTab(bool state)
    {
        // The state starts as false, so a first EnableTab(false) does nothing: the template has to
        // start out looking unselected.
        if (state == _currentState)
        {
            return;
        }

        _currentState = state;
        _panel?.SetActive(state);
        _selectedText?.SetActive(state);
        _unselectedText?.SetActive(!state);
        _angles.ForEach(angle => angle.SetActive(state));
        if ((state ? _root : _container) is { } parent)
        {
            Object.SetParent(parent);
        }
    }
}
