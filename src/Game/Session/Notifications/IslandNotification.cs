/*
 * Differs from the other badges in type only, not behaviour.
 */
namespace Velmora.Game;

public sealed class IslandNotification : Notification;
