namespace Velmora.Game;

/// <summary>A shelf with up to three packs, or three statues.</summary>
public sealed class CollectionShelf : Behaviour
{
    public const int Places = 3;

    [FromTemplate] private Template template = null!;
    [FromTemplate] private SceneObject root = null!;

    /// <summary>The board itself; an empty shelf is only room.</summary>
    [FromTemplate] private SceneObject _board = null!;

    private readonly List<Behaviour> _cards = [];

    public IEnumerable<T> Cards<T>() => _cards.OfType<T>();

    /// <summary>Uses the cards that stand here already.</summary>
    public void SetCards<T>(IReadOnlyList<T> items, CollectionsWindow window)
    {
        _board.SetActive(items.Count > 0);
        while (_cards.Count < items.Count)
        {
            _cards.Add((Behaviour)template.Instantiate<ICollectionItem<T>>(root));
        }

        for (var i = 0; i < items.Count; i++)
        {
            ((ICollectionItem<T>)_cards[i]).Init(items[i], window);
        }
    }
}
