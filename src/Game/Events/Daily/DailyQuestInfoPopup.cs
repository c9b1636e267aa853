namespace Velmora.Game;

/// <summary>Explains the daily quests, over their popup.</summary>
public sealed class DailyQuestInfoPopup : Popup
{
    [FromTemplate] private CollectionInfoPanel _pages = null!;

    public override void Open()
    {
        base.Open();
        _pages.OpenPanel();
    }
}
