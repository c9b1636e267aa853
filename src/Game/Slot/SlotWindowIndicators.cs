/*
 * Creates a reward label from a template under its anchor and starts it with the amount and a
 * delay. The label over the spin button can report its end through a callback; the one over the
 * fuel bar has none.
 */
namespace Velmora.Game;

/// <summary>The "+N" labels over the spin button and the fuel bar.</summary>
public sealed class SlotWindowIndicators : Behaviour
{
    /// <summary>Labels over the spin button now; they make room for each other.</summary>
    public int spinButtonIndicatorsCount { get; set; }

    [FromTemplate] public SceneObject _spinButtonIndicatorTransform { get; set; } = null!;

    [FromTemplate] public SceneObject _fuelBarIndicatorTransform { get; set; } = null!;

    public Template? _spinButtonIndicator { get; set; }

    public Template? _fuelBarIndicator { get; set; }

    public void ShowSpinButtonIndicator(int rewardValue, SlotsWindow window, float delay, Action? onComplete)
    {
        if (_spinButtonIndicator?.Instantiate<RewardIndicator>(_spinButtonIndicatorTransform) is not { } label)
        {
            // Callers refresh the spin counter in this callback, so it must run even when no label
            // can be made.
            onComplete?.Invoke();
            return;
        }

        // Set before Init and Show, so that both already find the label marked.
        label.isSpinButtonIndicator = true;
        label.Init(window);
        label.Show(rewardValue, delay, onComplete);
    }

    public void ShowFuelBarIndicator(int rewardValue, SlotsWindow window, float delay)
    {
        if (_fuelBarIndicator?.Instantiate<RewardIndicator>(_fuelBarIndicatorTransform) is { } label)
        {
            label.Init(window);
            label.Show(rewardValue, delay);
        }
    }
}
