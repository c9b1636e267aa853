namespace Velmora.Game;

/// <summary>Somebody has attacked the player's village.</summary>
public sealed class AttackNotificationBody : PlayerNotificationBody;
