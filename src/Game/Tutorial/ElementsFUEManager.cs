namespace Velmora.Game;

/// <summary>What the tutorial shows over the game.</summary>
public sealed class ElementsFUEManager
{
    /// <summary>The cut-scene that is playing, if any.</summary>
    public SceneObject? Cutscene { get; set; }

    public SceneObject? PointerSwipeAnim { get; set; }

    public void HideFUECharacter()
    {
    }

    public void ShowBackground(bool show)
    {
    }

    public void ChangeBackgroundBlockRaycast(bool takesTouches)
    {
    }
}
