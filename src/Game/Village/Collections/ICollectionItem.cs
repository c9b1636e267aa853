namespace Velmora.Game;

/// <summary>What can stand on a <see cref="CollectionShelf"/>.</summary>
public interface ICollectionItem<in T>
{
    void Init(T item, CollectionsWindow window);
}
