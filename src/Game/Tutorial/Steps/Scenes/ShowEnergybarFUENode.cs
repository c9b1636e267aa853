/*
 * Finishes at once through PassingNode and changes nothing; NeedShow is marked as unread.
 */
namespace Velmora.Game;

[Unread("NeedShow")]
public sealed class ShowEnergybarFUENode : PassingNode;
