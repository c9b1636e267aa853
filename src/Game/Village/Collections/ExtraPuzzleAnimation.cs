using System.Numerics;

namespace Velmora.Game;

/// <summary>A won piece of the world's puzzle rises from the village to the middle of the screen, and goes.</summary>
public sealed class ExtraPuzzleAnimation : Behaviour
{
    [FromTemplate] private SceneObject _elements = null!;

    /// <param name="position">Where it was won, in the world.</param>
    public void ShowAnimation(Vector2 position)
    {
        _elements.LocalPosition = (Stage.MainCamera!.WorldToViewport(position) - new Vector2(0.5f)) * Object.Parent!.Size;
        _elements.LocalScale = Vector2.Zero;
        Tween.MoveLocal(_elements, Vector2.Zero, 0.35f);
        Tween.Scale(_elements, 1, 0.45f).Ease(Ease.OutBack);
        Tween.Scale(_elements, 0, 0.35f).Ease(Ease.InBack).Delay(1.3f);
    }
}
