namespace Velmora.Game;

/// <summary>Stands in for a popup that is still being built, so that no tap goes unanswered.</summary>
public sealed class BuiltSoonPopup : Popup;
