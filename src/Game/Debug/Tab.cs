using SkiaSharp;

namespace Velmora.Game;

/// <summary>One sheet of the debug panel, and the button that leads to it.</summary>
public sealed class Tab : Behaviour
{
    [FromTemplate] private Box button = null!;
    [FromTemplate] private CanvasGroup group = null!;

    public SKColor activeColor { get; set; }

    public SKColor inActiveColor { get; set; }

    public void OpenTab() => Show(true);

    public void HideTab() => Show(false);

    private void Show(bool isOpen)
    {
        button.Color = isOpen ? activeColor : inActiveColor;
        group.Show(isOpen);
    }
}
