/*
 * Inherits its counter and its hiding unchanged from Notification.
 */
namespace Velmora.Game;

public sealed class FriendsNotification : Notification;
