namespace Velmora.Game;

/// <summary>What a toast says about one kind of news.</summary>
public abstract class NotificationBody : Behaviour
{
    private CanvasGroup? _group;

    public CanvasGroup Group => _group ??= Object.GetOrAdd<CanvasGroup>();

    public Picture? Icon { get; set; }

    public virtual void Show() => Group.Alpha = 1;

    public virtual void OnClick()
    {
    }
}
