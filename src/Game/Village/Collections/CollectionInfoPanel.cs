/*
 * Leafs through a list of pages, with opening and both arrows going through ShowPage, which
 * switches page, mark and arrows together so they can't disagree. OpenPanel starts again at the
 * first page.
 */
namespace Velmora.Game;

/// <summary>Pages of explanation to leaf through.</summary>
public sealed class CollectionInfoPanel : Behaviour
{
    private int _currentPageIndex;

    [FromTemplate] private List<SceneObject> _infoPages = null!;

    /// <summary>One for each page, lit for the one that is shown.</summary>
    [FromTemplate] private List<SceneObject> _currentPageMarks = null!;
    [FromTemplate] private SceneObject _leftButton = null!;
    [FromTemplate] private SceneObject _rightButton = null!;

    /// <summary>How many statues may still be sent.</summary>
    private Text? maxSendAmount;

    public void OpenPanel()
    {
        // The count is read here alone, so it stays as it was at opening while the player leafs.
        maxSendAmount?.SetKey("UI/CollectionsWindow.StatInfo.Dis4.2", GameManager.account!.available_statues_count);
        ShowPage(0);
    }

    public void ClickOnRightButton() => ShowPage(_currentPageIndex + 1);

    public void ClickOnLeftButton() => ShowPage(_currentPageIndex - 1);

    private void ShowPage(int index)
    {
        // With three pages, index 3 becomes 2 and -1 becomes 0. At least one page is needed, as
        // Clamp throws when its maximum is below its minimum.
        _currentPageIndex = Math.Clamp(index, 0, _infoPages.Count - 1);
        for (var page = 0; page < _infoPages.Count; page++)
        {
            _infoPages[page].SetActive(page == _currentPageIndex);
            // Marks share the page's index, so there must be no fewer marks than pages.
            _currentPageMarks[page].SetActive(page == _currentPageIndex);
        }

        _leftButton.SetActive(_currentPageIndex > 0);
        _rightButton.SetActive(_currentPageIndex < _infoPages.Count - 1);
    }
}
