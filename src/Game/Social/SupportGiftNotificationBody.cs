namespace Velmora.Game;

/// <summary>The support team has sent a gift.</summary>
public sealed class SupportGiftNotificationBody : NotificationBody;
