/*
 * Adds only a distinct type; Notification does the drawing.
 */
namespace Velmora.Game;

public sealed class DailyBonusNotification : Notification;
