namespace Velmora.Game;

/// <summary>Explains what crowns are.</summary>
public sealed class CrownsInfoPopup : Popup;
