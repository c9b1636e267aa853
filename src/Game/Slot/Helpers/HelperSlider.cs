/*
 * Shows a charge in seconds as a share of helper_time. UpdateSlider works out Value, replaces the
 * running fill with one towards it, and passes the same charge to the viewed helper, so that gauge
 * and look agree.
 */
namespace Velmora.Game;

/// <summary>The gauge of the current helper's charge.</summary>
public sealed class HelperSlider : Behaviour
{
    private const float FillSeconds = 0.6f;

    private HelpersController? _helpersController;
    private Picture? _slider;
    private Tween _fill;

    /// <summary>0 to 1; the picture glides there.</summary>
    public float Value { get; private set; }

    public void UpdateSlider(int value)
    {
        var full = GameManager.gameSettings?.helper_time ?? 0;
        // More than a full charge still reads as 1: 5400 of 3600 is cut from 1.5. Without
        // settings, or with a helper_time of 0, the gauge is empty.
        Value = full > 0 ? Math.Clamp((float)value / full, 0, 1) : 0;
        if (_slider is not null)
        {
            _fill.Kill();
            _fill = Tween.Fill(_slider, Value, FillSeconds).Ease(Ease.OutCubic).RealTime();
        }

        if (_helpersController?.currentViewedHelper is { HasAnimation: true, animationController: { } look } viewed)
        {
            if (viewed.IsCurrent)
            {
                look.CheckHelperPotionState(value, isFromSlot: false);
            }
            else if (viewed.IsUnlock)
            {
                look.SetIdleAnimation();
            }
        }
    }
}
