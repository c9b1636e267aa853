/*
 * A badge without behaviour of its own; Notification draws it.
 */
namespace Velmora.Game;

public sealed class CollectionsNotification : Notification;
