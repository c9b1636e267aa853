namespace Velmora.Game;

/// <summary>Chooses the table by which the machine deals until the tutorial's end.</summary>
public sealed class SetBalanceNode : ActionNode
{
    public int balanceValue { get; set; }

    protected override void Start()
    {
        Account.cheatsSetBalance(balanceValue);
        Finish();
    }
}
