namespace Velmora.Game;

/// <summary>Darkens the game, or lights it again.</summary>
public sealed class EnableFUEBackgroundNode : ActionNode
{
    public bool EnableBG { get; set; }

    protected override void Start()
    {
        Elements.ShowBackground(EnableBG);
        Finish();
    }
}
