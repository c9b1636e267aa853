namespace Velmora.Game;

/// <summary>Leads on from a finished location, or back from a visited one.</summary>
public sealed class TravelButtonHUD : HUDElement
{
    public override void Init(GameManager gm, WindowsManager? wm)
    {
        base.Init(gm, wm);
        Hide();
    }
}
