/*
 * Hands out rows and takes them back without destroying them, the object's own active flag being
 * the only record of which are in use.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Rows of a list, used again and again. One that is switched off is free.</summary>
public class ObjectPool<T>(Func<SceneObject, T> factory)
    where T : Behaviour
{
    private readonly List<T> _pooled = [];

    public T GetFreeOrCreateNew(SceneObject parent)
    {
        if (_pooled.Find(IsFree) is { } free)
        {
            // What the row showed before is not reset here.
            free.Object.SetParent(parent, keepWorldPose: false);
            free.Object.SetActive(true);
            return free;
        }

        // The factory must return an active row: one that is switched off would count as free and
        // be given out again.
        var made = factory(parent);
        _pooled.Add(made);
        return made;
    }

    public void FreeAll() => _pooled.ForEach(FreeObject);

    public void FreeObject(T pooled) => pooled.Object.SetActive(false);

    public T? FindActiveObject(Predicate<T> predicate) => _pooled.Find(pooled => !IsFree(pooled) && predicate(pooled));

    public int GetActiveObjectsCount() => _pooled.Count(pooled => !IsFree(pooled));

    public IReadOnlyList<T> GetAll() => _pooled;

    public bool IsFree(T pooled) => !pooled.Object.ActiveSelf;
}
