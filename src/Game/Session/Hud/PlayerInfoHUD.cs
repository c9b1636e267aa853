namespace Velmora.Game;

/// <summary>The player's card, where a HUD shows one.</summary>
public sealed class PlayerInfoHUD : HUDElement;
