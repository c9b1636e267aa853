using System.Numerics;

namespace Velmora.Game;

/// <summary>Both pages of the collections: the packs of statues with the one that is open, and the worlds' puzzles.</summary>
public sealed partial class PuzzlesAndStatuePacksView : Behaviour
{
    private CollectionsWindow _collectionsWindow = null!;

    /// <summary>Tabs over the lists, and the head of an open pack in their place.</summary>
    [FromTemplate] private SceneObject topBoard = null!;
    [FromTemplate] private SceneObject topBoardCollection = null!;

    /// <summary>A new piece is on its way to its place.</summary>
    public bool IsAnimating { get; private set; }

    /// <summary>A new piece waits to be shown.</summary>
    public bool isNeedAnim { get; set; }

    public void Init(CollectionsWindow window)
    {
        _collectionsWindow = window;
        SetPackTemplates();
        SetPuzzlesTemplate();
    }

    public void ShowCollections(bool isOn)
    {
        ClosePack();
        _collectionScrollRect.Object.SetActive(isOn);
        puzzlesScrollRect.Object.SetActive(!isOn);
        if (isOn)
        {
            SetPackTemplates();
        }
        else
        {
            SetPuzzlesTemplate();
            CenterWhenStill();
        }
    }

    public void ScrollToTop()
    {
        ScrollTo(_collectionScrollRect, 1);
        ScrollTo(puzzlesScrollRect, 1);
    }

    /// <summary>Places what has just been made, so that the list can be scrolled at once.</summary>
    private static void ScrollTo(ScrollView list, float position)
    {
        list.Content.Get<Layout>()?.Rebuild();
        list.NormalizedPosition = new Vector2(1, position);
    }

    private static void Clear<T>(List<T> made)
        where T : Behaviour
    {
        made.ForEach(element => element.Object.Destroy());
        made.Clear();
    }
}
