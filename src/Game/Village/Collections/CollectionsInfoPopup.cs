/*
 * Shows one of two explanation panels, chosen by the popup's data, and starts it at its first
 * page.
 */
namespace Velmora.Game;

/// <summary>Explains statues, or puzzles, in a few pages.</summary>
public sealed class CollectionsInfoPopup : Popup
{
    [FromTemplate] private CollectionInfoPanel _puzzlesPanel = null!;
    [FromTemplate] private CollectionInfoPanel _statuesPanel = null!;

    public override void Open()
    {
        base.Open();
        // Anything but an explicit request for puzzles, missing data included, shows the statues.
        var isStatues = PopupData is not CollectionsInfoPanelType { type: CollectionsWindow.CollectionPanels.Puzzles };
        _statuesPanel.Object.SetActive(isStatues);
        _puzzlesPanel.Object.SetActive(!isStatues);
        (isStatues ? _statuesPanel : _puzzlesPanel).OpenPanel();
    }
}
