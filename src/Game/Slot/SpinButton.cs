namespace Velmora.Game;

public sealed class SpinButton
{
    public void TryShowPointer()
    {
    }
}
