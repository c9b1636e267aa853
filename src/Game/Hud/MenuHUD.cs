namespace Velmora.Game;

/// <summary>The menu button, with the badge of all news.</summary>
public sealed class MenuHUD : HUDElement
{
    public SceneObject? notification { get; set; }

    public Text? nitificationCount { get; set; }
}
