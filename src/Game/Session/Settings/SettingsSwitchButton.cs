/*
 * Shows whether a setting is on by its texts, its picture and the place of its knob. Switch does
 * the work for the other two methods; applying and storing the setting is left to the caller.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>A switch of the settings, with a knob that slides.</summary>
public sealed class SettingsSwitchButton : Behaviour
{
    private static readonly Vector2 OnPlace = new(55, -1.5f);
    private static readonly Vector2 OffPlace = new(-55, -1.5f);

    private Picture? _buttonImage;
    private SceneObject? _onText;
    private SceneObject? _offText;
    private SceneObject? _switchTransform;
    private Sprite? _onSprite;
    private Sprite? _offSprite;

    public bool IsON { get; private set; }

    public void SwitchStateToON() => Switch(true);

    public void SwitchStateToOFF() => Switch(false);

    public void Switch(bool on)
    {
        IsON = on;
        _onText?.SetActive(on);
        _offText?.SetActive(!on);
        if (_buttonImage is not null)
        {
            _buttonImage.Sprite = on ? _onSprite : _offSprite;
        }

        if (_switchTransform is not null)
        {
            // Ends a slide still under way, so that after two quick presses no older tween pulls
            // the knob towards the opposite place.
            Tween.Kill(_switchTransform);
            Tween.MoveLocal(_switchTransform, on ? OnPlace : OffPlace, 0.1f);
        }
    }
}
