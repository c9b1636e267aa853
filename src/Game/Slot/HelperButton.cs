namespace Velmora.Game;

/// <summary>The current helper beside the slot machine.</summary>
public sealed class HelperButton : Behaviour
{
    public void TryShowCurrentHelperPotionCloud()
    {
    }

    public void TryUpdateLockedHelperText()
    {
    }
}
