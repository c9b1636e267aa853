namespace Velmora.Engine;

public sealed partial class PointerInput
{
    /// <summary>What covers more of the screen does not light up: a tap anywhere is no button.</summary>
    private const float LargestLit = 0.15f;

    private SceneObject? _lit;

    /// <summary>A click would press something: the window shows a hand.</summary>
    public bool IsOverButton { get; private set; }

    /// <summary>Shown a little brighter, for a click would press it.</summary>
    internal SceneObject? Lit
    {
        get => _lit;
        private set
        {
            if (_lit != value)
            {
                _lit = value;
                stage.Invalidate();
            }
        }
    }

    /// <summary>The mouse has left the window, or the finger the glass.</summary>
    public void Leave() => _happenings.Enqueue(new Happening(Kind.Leave));

    private void Light(SceneObject? hit)
    {
        var target = Pressable(hit);
        IsOverButton = target is not null && CanAnswer(target);
        Lit = IsOverButton && PartOfScreen(target!) < LargestLit ? target : null;
    }

    private static bool CanAnswer(SceneObject target) =>
        target.Get<ScrollView>() is null && target.Get<Widget>() is null or { CanAnswer: true };

    private float PartOfScreen(SceneObject target)
    {
        var size = stage.Renderer.ToPixel(target.ToWorld(target.RectMin + target.Size), target) - stage.Renderer.ToPixel(target.ToWorld(target.RectMin), target);
        return MathF.Abs(size.X * size.Y) / (stage.ScreenSize.X * stage.ScreenSize.Y);
    }
}
