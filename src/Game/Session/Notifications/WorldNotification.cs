/*
 * Declares a further notification type, with nothing added to Notification.
 */
namespace Velmora.Game;

public sealed class WorldNotification : Notification;
