/*
 * Finishes at once through PassingNode and changes nothing; IsFree is marked as unread.
 */
namespace Velmora.Game;

[Unread("IsFree")]
public sealed class SetBonusButtonToFreeNode : PassingNode;
