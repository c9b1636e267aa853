namespace Velmora.Game;

/// <summary>Something on a screen that the tutorial may point at.</summary>
public sealed class TutorialElement : Behaviour;
