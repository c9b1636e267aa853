/*
 * Records each callback as a line in Diary and its thread in Threads, so that tests can compare
 * the order, the values and the thread of what the client delivers.
 */
using Velmora.Game.Net;

namespace Velmora.Game.Tests.Net;

/// <summary>The entity of these tests: writes down what happens to it, and on which thread.</summary>
public sealed class Avatar : Entity
{
    public List<string> Diary { get; } = [];

    public HashSet<int> Threads { get; } = [];

    public override void __init__() => Note($"init coins={getDefinedProperty("coins")}");

    public override void onDestroy() => Note("destroyed");

    public void set_coins(object old) => Note($"coins {old}->{getDefinedProperty("coins")}");

    public void set_tags(object old) => Note($"tags {string.Join(',', getDefinedList("tags"))}");

    public void set_bad(object old)
    {
        // The pattern matches only a boxed byte of zero; any other value, null included, makes the
        // setter throw.
        if (getDefinedProperty("bad") is not (byte)0)
        {
            throw new InvalidOperationException("a setter that fails");
        }
    }

    public void onHit(ulong strength, string who) => Note($"hit {strength} by {who}");

    private void Note(string what)
    {
        Diary.Add(what);
        Threads.Add(Environment.CurrentManagedThreadId);
    }
}
