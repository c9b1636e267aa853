namespace Velmora.Game;

/// <summary>Counts a tutorial as played, before its end or without it.</summary>
public sealed class SetTutorialToCompleteNode : ActionNode
{
    public FUETypes FUEType { get; set; }

    protected override void Start()
    {
        Tutorial.SetFUEToComplete(FUEType);
        if (FUEType == FUETypes.Base)
        {
            Account.reqSOFirstTime();
        }

        Finish();
    }
}
