namespace Velmora.Game;

/// <summary>Shows the game as devices with a notch would, one after the other.</summary>
public sealed class SafeAreaDemo : Behaviour
{
    public void ToggleSafeArea()
    {
        SafeArea.Sim = (SimDevice)(((int)SafeArea.Sim + 1) % Enum.GetValues<SimDevice>().Length);
        Log.Info($"Switched to sim device {SafeArea.Sim} with debug key '{Name}'");
    }
}
