/*
 * Finishes at once through PassingNode and changes nothing; NeedAdd is marked as unread.
 */
namespace Velmora.Game;

[Unread("NeedAdd")]
public sealed class AddFlyingFuelToAheadNode : PassingNode;
