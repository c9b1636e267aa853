namespace Velmora.Game.Tests;

/// <summary>A popup that only opens and closes.</summary>
public sealed class PlainPopup : Popup;
