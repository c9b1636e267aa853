namespace Velmora.Game;

/// <summary>Plays the tutorials.</summary>
public sealed class FUEManager
{
    public static FUEManager Instance { get; } = new();

    public FUESettings FUESettings { get; } = new();

    public ElementsFUEManager ElementsManager { get; } = new();

    public bool IsPlaying() => false;

    public void Init(GameManager gameManager, WindowsManager? windowsManager, HUDManager? hudManager)
    {
    }

    public void StartFUE(FUETypes type)
    {
    }

    public bool CheckFUECompleteByType(FUETypes type) => true;
}
