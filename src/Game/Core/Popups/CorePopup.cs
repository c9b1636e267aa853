namespace Velmora.Game;

/// <summary>A start-up popup that asks to be taken away as soon as it closes.</summary>
public abstract class CorePopup : Popup
{
    protected abstract CoreUIEnum Type { get; }

    public override void Close()
    {
        DestroyPopup(Type);
        base.Close();
    }

    /// <summary>Makes the buttons of the template do what the popup does.</summary>
    protected static void Listen(Button? button, Action clicked) => button?.AddListener(clicked);
}
