namespace Velmora.Game;

/// <summary>Darkens the game, or lights it again.</summary>
public sealed class EnableFUEBackgroundNode : ActionNode
{
    public bool EnableBG { get; set; }

    /// <summary>Takes the touches even of steps that leave the player free, dark or not.</summary>
    public bool NeedBlockRaycast { get; set; }

    protected override void Start()
    {
        Elements.ShowBackground(EnableBG);
        Elements.IsGroundShut = NeedBlockRaycast;
        Finish();
    }
}
