/*
 * Finishes at once through PassingNode and shows nothing.
 */
namespace Velmora.Game;

public sealed class ShowSwipeReminderNode : PassingNode;
