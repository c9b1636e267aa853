namespace Velmora.Game;

/// <summary>Bubbles with amounts of coins over places of the world.</summary>
public sealed class UICoinTexts : Behaviour
{
    private Camera? _camera;

    public void Init(Camera camera) => _camera = camera;
}
