namespace Velmora.Game;

/// <summary>The strip of the game's main screens.</summary>
public sealed class WindowsManager : Behaviour
{
    public TransitionAnimation? transitionAnimation { get; set; }
}
