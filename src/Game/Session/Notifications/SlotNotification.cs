/*
 * Declares a notification type of its own; its behaviour comes from Notification.
 */
namespace Velmora.Game;

public sealed class SlotNotification : Notification;
