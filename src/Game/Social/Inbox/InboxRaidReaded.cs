namespace Velmora.Game;

/// <summary>A raid that the player has read of before.</summary>
public sealed class InboxRaidReaded : InboxRaid;
