using System.Numerics;

namespace Velmora.Game;

/// <summary>Keeps a piece of the interface over a place of the world, whatever the camera does.</summary>
public class UIMapAttachedElement : Behaviour
{
    private Camera? _cachedCameraController;
    private Vector2 _targetPos;
    private Vector2 _offset;

    /// <summary>The element stays inside, when there is one.</summary>
    public SceneObject? bordersRectTransform { get; set; }

    /// <summary>The visible part.</summary>
    [FromTemplate] public SceneObject elementRectTransform { get; set; } = null!;

    public void Init(Camera camera) => _cachedCameraController = camera;

    public void SetTarget(Vector2 point, Vector2 offset)
    {
        (_targetPos, _offset) = (point, offset);
        UpdateState();
    }

    public Vector2 GetMapPosition() => _targetPos + _offset;

    public virtual void UpdateState()
    {
        if (_cachedCameraController is not { } camera)
        {
            return;
        }

        var place = camera.WorldToViewport(GetMapPosition()) * Object.Parent!.Size;
        if (bordersRectTransform is { } border)
        {
            // The upper bounds differ: one adds the border's offset, the other takes it away.
            var least = border.AnchoredPosition - (border.SizeDelta * border.Pivot);
            var most = least + border.SizeDelta;
            var own = elementRectTransform.Size;
            place = new Vector2(
                Hold(place.X, least.X, border.Size.X + most.X - own.X),
                Hold(place.Y, least.Y, border.Size.Y - most.Y - own.Y));
        }

        Object.AnchoredPosition = place;
    }

    protected override void OnLateUpdate() => UpdateState();

    private static float Hold(float value, float least, float most) => MathF.Max(least, MathF.Min(value, most));
}
