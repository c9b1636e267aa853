namespace Velmora.Game;

/// <summary>Makes the first helper the player's current one.</summary>
public sealed class SetCurrentHelperNode : ActionNode
{
    protected override void Start()
    {
        Account.setHelper((int)HelperIDs.QUORVIN);
        Await(() => Account.currentHelperID == (int)HelperIDs.QUORVIN, Finish, "the helper");
    }
}
