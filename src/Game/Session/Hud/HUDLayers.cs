namespace Velmora.Game;

/// <summary>Drawing orders of HUD pieces among the canvases: the HUD's own is 10, popups have 20.</summary>
internal static class HUDLayers
{
    public const int Normal = 10;
    public const int OverTutorial = 26;
    public const int Ahead = 30;

    /// <summary>Above popups while a reward flies there, or back in line.</summary>
    public static void SetAhead(this SortingOrder? canvas, bool ahead)
    {
        if (canvas is not null)
        {
            canvas.Order = ahead ? Ahead : Normal;
        }
    }
}
