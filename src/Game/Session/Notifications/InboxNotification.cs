/*
 * A concrete badge type; all its behaviour comes from Notification.
 */
namespace Velmora.Game;

public sealed class InboxNotification : Notification;
