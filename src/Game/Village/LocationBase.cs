namespace Velmora.Game;

/// <summary>What a location is to the player just now.</summary>
public abstract class LocationBase
{
    protected LocationController locationController { get; private set; } = null!;

    protected GameManager gameManager { get; private set; } = null!;

    protected WindowsManager windowsManager { get; private set; } = null!;

    /// <summary>Once, when it is bound.</summary>
    public virtual void Init(LocationController controller, GameManager gm, WindowsManager wm) =>
        (locationController, gameManager, windowsManager) = (controller, gm, wm);

    /// <summary>The account may have changed.</summary>
    public virtual void UpdateState()
    {
    }

    /// <summary>The location leaves the scene.</summary>
    public virtual void Derigister()
    {
    }
}
