namespace Velmora.Game;

/// <summary>Orders what the next spin brings.</summary>
public sealed class SpecialSpinTypeNode : ActionNode
{
    private const int SecondBuilding = 2;

    public ESlot specialTypeForSpin { get; set; }

    /// <summary>Rather the coins that the player lacks for the second step of his second building.</summary>
    public bool needToCalculateCostForSecondBuilding { get; set; }

    protected override void Start()
    {
        if (needToCalculateCostForSecondBuilding && !Settings.CheckCompletedSecondBuilding() && MissingCoins > 0)
        {
            Settings.SetSpecialSpin(MissingCoins);
        }
        else
        {
            Settings.SetSpecialSpin(specialTypeForSpin);
        }

        Finish();
    }

    private static int MissingCoins => (Account.buildings.Find(building => building.id == SecondBuilding)?.price.ElementAtOrDefault(1) ?? 0) - (int)Math.Min(Account.coins, int.MaxValue);
}
