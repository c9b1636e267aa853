namespace Velmora.Game;

/// <summary>What an automated player can use without hands.</summary>
public interface IBotPlayed
{
    /// <summary>One step that a player might take here; where there are several, chance chooses.</summary>
    void BotAction();
}
