namespace Velmora.Game;

/// <summary>The menu can be opened although the HUD is held.</summary>
public sealed class EnableMenuButtonInteractNode : ActionNode
{
    protected override void Start()
    {
        Tutorial.hudManager.menu?.button?.Enabled = true;
        Finish();
    }
}
