using System.Numerics;

namespace Velmora.Game;

/// <summary>Bubbles with amounts of coins over places of the world.</summary>
public sealed class UICoinTexts : Behaviour
{
    private readonly List<UICoinText> dialogueBubbles = [];
    private Camera? _cam;

    [FromTemplate] public SceneObject parent { get; set; } = null!;

    [FromTemplate] public Template dialogueBubble { get; set; } = null!;

    public void Init(Camera camera) => _cam = camera;

    /// <summary>Shows a free bubble over a point of the world. The caller hides it.</summary>
    public UICoinText ShowCoins(Vector2 point, string text)
    {
        var bubble = dialogueBubbles.Find(known => !known.Object.ActiveSelf);
        if (bubble is null)
        {
            bubble = dialogueBubble.Instantiate<UICoinText>(parent);
            dialogueBubbles.Add(bubble);
        }

        bubble.Init(_cam!);
        bubble.Show(point, text);
        return bubble;
    }
}
