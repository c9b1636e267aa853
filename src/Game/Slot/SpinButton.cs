namespace Velmora.Game;

public sealed class SpinButton
{
    public void DisableAutospin()
    {
    }

    public void TryShowPointer()
    {
    }
}
