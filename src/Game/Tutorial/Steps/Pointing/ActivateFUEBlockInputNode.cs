namespace Velmora.Game;

/// <summary>Takes all touches, or lets them through again.</summary>
public sealed class ActivateFUEBlockInputNode : ActionNode
{
    public bool NeedBlock { get; set; }

    protected override void Start()
    {
        Elements.BlockInput.EnableBlockInput(NeedBlock);
        Finish();
    }
}
