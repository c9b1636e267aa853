using System.Globalization;

namespace Velmora.Game;

/// <summary>What a daily quest asks for, in the player's words.</summary>
public static class QuestTexts
{
    private const string Sheet = "DailyQuests";

    private static Texts Texts => Core.Instance.Stage.Texts;

    /// <summary>Null for a kind that the game does not know.</summary>
    public static string? Get(Daily_quest quest)
    {
        quest.localization_key = quest.localization_key.Replace(" ", "", StringComparison.Ordinal);
        if (!Enum.IsDefined(quest.type))
        {
            return null;
        }

        // A text with a number lists its forms, as counted words do.
        return Named(quest) is int count
            ? Texts.Counted(quest.localization_key, count, Sheet).Replace("{0}", count.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal)
            : Texts.Format(quest.localization_key, Sheet, Named(quest));
    }

    /// <summary>What fills the text's gap: the thing that the quest names, else its number.</summary>
    private static object? Named(Daily_quest quest) => quest.type switch
    {
        QuestType.daily_quest_type_location_comlete => MapPictures.IslandName(quest.param1, quest.param2),
        QuestType.daily_quest_type_complete_collection_pack => CollectionsData.NameOfPack(quest.param1),
        QuestType.daily_quest_type_unlock_helper =>
            Core.Instance.resourceManager.HelpersSettings?.GetHelperByID(quest.param1) is { } helper ? Texts.Get(helper.Name) : null,
        QuestType.daily_quest_type_use_helpers_potion => Texts.Get(PotionTexts.NameKey(quest.param1)),
        QuestType.daily_quest_type_use_cheast => Texts.Get(((SettingRewardType)quest.param1).ToString(), Sheet),
        QuestType.daily_quest_type_receive_type_daily_bonus => Texts.Get(((ERewardElementType)quest.param1).ToString(), Sheet),
        _ => quest.param1,
    };
}
