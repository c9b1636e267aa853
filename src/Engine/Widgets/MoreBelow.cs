namespace Velmora.Engine;

/// <summary>Shows a mark for as long as a scroll view's content goes on below what can be seen.</summary>
public sealed class MoreBelow : Behaviour
{
    /// <summary>Less than this is only the content's margin.</summary>
    private const float Least = 50;

    [FromTemplate] public ScrollView View { get; set; } = null!;

    [FromTemplate] public SceneObject Mark { get; set; } = null!;

    protected override void OnLateUpdate() =>
        Mark.SetActive(View.Content.Size.Y - View.Object.Size.Y - View.Content.AnchoredPosition.Y > Least);
}
