/*
 * Declares a separate notification type that inherits its behaviour from Notification.
 */
namespace Velmora.Game;

public sealed class StoreNotification : Notification;
