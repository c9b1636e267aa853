/*
 * Hands out objects from a locked stack, or a new one when the stack is empty, and takes them back
 * when a subclass calls reclaimObject.
 */
namespace Velmora.Game.Net;

/// <summary>One process-wide stack of free objects for each pooled class.</summary>
public abstract class ObjectPool<T>
    where T : ObjectPool<T>, new()
{
    private static readonly Stack<T> Free = new();
    private static readonly Lock Guard = new();

    public static T createObject()
    {
        lock (Guard)
        {
            if (Free.TryPop(out var free))
            {
                return free;
            }
        }

        return new T();
    }

    /// <summary>
    /// Nothing is reset here, and the caller must let go of the item: pushed twice, it could be
    /// handed to two owners.
    /// </summary>
    protected static void reclaimObject(T item)
    {
        lock (Guard)
        {
            Free.Push(item);
        }
    }
}
