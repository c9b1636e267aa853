namespace Velmora.Game;

/// <summary>When helpers come.</summary>
public sealed partial class GameSettings
{
    /// <summary>Counted from 1. Every helper has a row; a missing one reads as the first level.</summary>
    public int GetUnlockLevelHelperByID(int id)
    {
        if (helpers_list.Find(row => row.id == id) is { } row)
        {
            return row.unlock_level;
        }

        Log.Error($"The settings have no row for the helper {id}; it reads as unlocked at level 1.");
        return 1;
    }
}
