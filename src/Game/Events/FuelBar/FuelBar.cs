namespace Velmora.Game;

/// <summary>Fills with the symbols it asks for, and pays when it is full.</summary>
public sealed class FuelBar : Behaviour
{
    public CanvasGroup group { get; set; } = null!;

    public FuelBarStates currState { get; private set; }

    public void Init(GameManager gameManager, WindowsManager? windowsManager, HUDManager? hudManager)
    {
    }

    public void Hide() => group.Alpha = 0;

    public void FlyTargetIconToEnergybar(ESlot rewardType)
    {
    }

    /// <summary>A section's reward, shown when the spin is paid out.</summary>
    public void SetReward(TReward reward) => SlotsWindow.ShowSpins();
}
