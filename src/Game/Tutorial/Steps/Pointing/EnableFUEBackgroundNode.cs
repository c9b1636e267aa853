namespace Velmora.Game;

/// <summary>Darkens the game, or lights it again.</summary>
public sealed class EnableFUEBackgroundNode : ActionNode
{
    public bool EnableBG { get; set; }

    /// <summary>Only what steps lift, and what shows through a hole, can be touched.</summary>
    public bool NeedBlockRaycast { get; set; }

    protected override void Start()
    {
        Elements.ShowBackground(EnableBG);
        Elements.ChangeBackgroundBlockRaycast(NeedBlockRaycast);
        Finish();
    }
}
