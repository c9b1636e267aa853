namespace Velmora.Game;

/// <summary>The helper's part in an attack or a raid.</summary>
public sealed class PetAnimationWindow : Window;
