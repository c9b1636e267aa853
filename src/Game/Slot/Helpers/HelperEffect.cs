namespace Velmora.Game;

/// <summary>The light that goes with a helper's trick.</summary>
public sealed class HelperEffect : Behaviour
{
    private SceneObject? _effect;
    private float _effectTime = 1.5f;

    public void ShowEffect()
    {
        _effect?.SetActive(true);
        After(_effectTime, () => _effect?.SetActive(false));
    }
}
