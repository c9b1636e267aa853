namespace Velmora.Game;

/// <summary>Leads on from a finished location, or back from a visited one.</summary>
public sealed class TravelButtonHUD : HUDElement;
