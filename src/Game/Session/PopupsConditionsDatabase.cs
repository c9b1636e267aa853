namespace Velmora.Game;

/// <summary>Which popups may open by themselves when the game starts.</summary>
public sealed class PopupsConditionsDatabase;
