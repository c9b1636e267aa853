namespace Velmora.Game;

/// <summary>What the player sees over the village that is robbed.</summary>
public sealed class RaidWindow : Window;
