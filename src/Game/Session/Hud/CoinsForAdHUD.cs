namespace Velmora.Game;

/// <summary>The button that gives coins for a video.</summary>
public sealed class CoinsForAdHUD : HUDElement
{
    public override void Init(GameManager gm, WindowsManager? wm)
    {
        base.Init(gm, wm);
        Hide();
    }

    /// <summary>It shows once its video is there.</summary>
    public override void Show()
    {
    }

    public void IsCanShowButton()
    {
    }
}
