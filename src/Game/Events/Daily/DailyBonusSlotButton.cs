namespace Velmora.Game;

/// <summary>Opens the bonus of the day.</summary>
public sealed class DailyBonusSlotButton : Behaviour
{
    public void SetManager(GameManager gameManager, WindowsManager? windowsManager)
    {
    }

    public void Show(bool state) => Object.SetActive(state);

    public void CheckButtonState()
    {
    }
}
