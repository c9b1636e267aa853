/*
 * Takes the slot machine's calls about a helper in methods with empty bodies, so calling them
 * changes nothing.
 */
namespace Velmora.Game;

/// <summary>The current helper beside the slot machine.</summary>
public sealed class HelperButton : Behaviour
{
    public void Init(GameManager gameManager, SlotsWindow slotsWindow)
    {
    }

    public void TryShowCurrentHelperPotionCloud()
    {
    }

    public void HideCurrentHelperPotionCloud()
    {
    }

    public void TryUpdateLockedHelperText()
    {
    }
}
