namespace Velmora.Game;

/// <summary>An attack that the player has read of before.</summary>
public sealed class InboxAttackReaded : InboxAttackElement;
