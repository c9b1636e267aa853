/*
 * Pops up a reward label with its value at a HUD anchor or at the tournament button. Each public
 * method picks a template and an anchor for the private Show, which instantiates the label under
 * the anchor and starts it with the value and delay. Init must come before the tournament label,
 * because its anchor is reached through the game manager.
 */
namespace Velmora.Game;

/// <summary>The "+N" labels that pop up beside the counters.</summary>
public sealed class HUDIndicators : Behaviour
{
    private SceneObject? _shieldsIndicatorTransform;
    private SceneObject? _menuIndicatorTransform;
    private SceneObject? _crownIndicatorTransform;
    private Template? _shieldIndicator;
    private Template? _shieldSubtractionIndicator;
    private Template? _menuIndicator;
    private Template? _crownIndicator;
    private GameManager? _gm;

    public void Init(GameManager gm) => _gm = gm;

    public void ShowShieldIndicator(int value, float delay)
    {
        // While the tutorial plays, the new label's order becomes 26, above the popups' 20. If no
        // label was made, the tutorial check is not even reached.
        if (Show(_shieldIndicator, _shieldsIndicatorTransform, value, delay) is { } label
            && FUEManager.Instance.IsPlaying()
            && label.Object.Get<SortingOrder>() is { } canvas)
        {
            canvas.Order = HUDLayers.OverTutorial;
        }
    }

    public void ShowShieldSubtractionIndicator(int value, float delay) =>
        Show(_shieldSubtractionIndicator, _shieldsIndicatorTransform, value, delay);

    public void ShowMenuIndicator(int value, float delay) => Show(_menuIndicator, _menuIndicatorTransform, value, delay);

    public void ShowTournamentIndicator(int value, float delay) =>
        Show(_menuIndicator, _gm?.windowsManager?.slotsWindow?.tournamentButton?.Object, value, delay);

    public void ShowCrownIndicator(int value, float delay) => Show(_crownIndicator, _crownIndicatorTransform, value, delay);

    private static RewardIndicator? Show(Template? template, SceneObject? anchor, int value, float delay)
    {
        // A missing template or anchor means no label and a null result, so callers can pass
        // whatever they have.
        if (template is null || anchor is null)
        {
            return null;
        }

        var label = template.Instantiate<RewardIndicator>(anchor);
        label.Show(value, delay);
        return label;
    }
}
