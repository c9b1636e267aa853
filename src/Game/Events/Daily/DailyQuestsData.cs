/*
 * Finds a daily quest's picture by its kind. The first entry with the ID wins; a missing entry, or
 * one without a picture, logs an error and yields defIcon, which may itself be null.
 */
namespace Velmora.Game;

/// <summary>Looks of the daily quests, by their kind.</summary>
public sealed class DailyQuestsData
{
    public Sprite? defIcon { get; set; }

    public List<Quest> quests { get; set; } = [];

    public Sprite? GetQuestIcon(int id)
    {
        var quest = quests.Find(known => known.ID == id);
        if (quest?.icon is { } icon)
        {
            return icon;
        }

        Log.Error((quest is null ? "There is no quest with ID: " : "There is no icon in quest with ID: ") + id);
        return defIcon;
    }

    /// <param name="ID">A <see cref="QuestType"/>.</param>
    public sealed record Quest(int ID, Sprite? icon);
}
