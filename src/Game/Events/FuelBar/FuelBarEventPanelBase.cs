namespace Velmora.Game;

/// <summary>The part of the event's popup that says what the reels add to the bar.</summary>
public abstract class FuelBarEventPanelBase : Behaviour
{
    [FromTemplate] protected CanvasGroup group { get; set; } = null!;

    [FromTemplate] protected List<Picture> images { get; set; } = null!;

    protected MainFuelBar bar { get; private set; } = null!;

    public void Init(MainFuelBar shown) => bar = shown;

    public virtual void Show()
    {
        group.Alpha = 1;
        TargetIcons.WhenReady(this, () => TargetIcons.Show(bar.target, images));
    }

    public void Hide() => group.Alpha = 0;
}
