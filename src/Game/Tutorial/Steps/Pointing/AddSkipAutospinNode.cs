namespace Velmora.Game;

/// <summary>Offers to leave out the lesson about spinning automatically.</summary>
public sealed class AddSkipAutospinNode : ActionNode
{
    public bool needShow { get; set; }

    protected override void Start()
    {
        if (needShow)
        {
            Elements.SkipButton.SetSkipAction(Tutorial.SkipAutospin);
        }
        else
        {
            Elements.SkipButton.Hide();
        }

        Finish();
    }
}
