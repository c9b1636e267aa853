namespace Velmora.Game;

/// <summary>What the player sees over the village that is attacked.</summary>
public sealed class AttackWindow : Window;
