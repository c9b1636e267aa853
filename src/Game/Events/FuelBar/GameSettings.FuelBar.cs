namespace Velmora.Game;

/// <summary>Fuel bars and what fills them.</summary>
public sealed partial class GameSettings
{
    /// <summary>The bar that fills while no event has one of its own.</summary>
    public MainFuelBar? RegularFuelBar => main_fuel_bars.Find(bar => bar.id == current_main_fuel_bar);

    public MainFuelBar? EventFuelBar => GetActiveEventsByType(GameEventType.FuelBar) is [var running, ..] ? FuelBarOf(running) : null;

    public MainFuelBar? FuelBarOf(GameEvent fuelEvent) => main_fuel_bars.Find(bar => bar.event_key == fuelEvent.event_key);

    /// <summary>Units that a spin adds which shows the target so many times; 0 when no row does.</summary>
    public int GetFuelBarEventAmountForTarget(ESlot target, int amountOfItems)
    {
        return slots_balances_array
            .Select(balance => balance.testData.Select(Units).FirstOrDefault(units => units != 0))
            .FirstOrDefault(units => units > 0);

        int Units(Slots row) => row.data.Count(cell => cell == target) == amountOfItems ? row.targetIconAmount : 0;
    }
}
