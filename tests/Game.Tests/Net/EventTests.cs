/*
 * Checks when and in which order events arrive: fireOut only stores an event, and processOutEvents
 * hands the stored ones to handlers added with registerOut. The handlers belong to a Listener,
 * which writes what it hears into Heard and whose Lifetime bounds its registrations. Event is
 * static, so it is cleared before and after each test.
 */
using Velmora.Engine;
using Velmora.Game.Net;

namespace Velmora.Game.Tests.Net;

public sealed class EventTests : IDisposable
{
    private static readonly NetEvent<int> Told = new();
    private static readonly NetEvent<int> Again = new();

    private readonly Listener _listener = new();

    public EventTests() => Event.clear();

    public void Dispose() => Event.clear();

    [Fact]
    public void Events_wait_for_their_turn_and_keep_their_order()
    {
        Event.registerOut(Told, _listener.Lifetime, _listener.Hear);
        // Fail throws between two good handlers, and both must still get both events.
        Event.registerOut(Told, _listener.Lifetime, _listener.Fail);
        Event.registerOut(Told, _listener.Lifetime, _listener.HearToo);
        // HearToo is registered twice, yet each event may bring it one call only.
        Event.registerOut(Told, _listener.Lifetime, _listener.HearToo);
        Event.fireOut(Told, 1);
        Event.fireOut(Told, 2);
        // This one goes to the other queue and must not turn up among the out events.
        Event.fireIn(Told, 3);
        Assert.Empty(_listener.Heard);
        Event.processOutEvents();
        Assert.Equal(["a1", "b1", "a2", "b2"], _listener.Heard);
    }

    [Fact]
    public void What_a_handler_fires_comes_next_time()
    {
        Event.registerOut(Again, _listener.Lifetime, _listener.FireAgain);
        Event.fireOut(Again, 1);
        Event.processOutEvents();
        Assert.Equal(["a1"], _listener.Heard);
        // The first call delivers 1 and stores 2. Were 2 delivered in that same call, a handler
        // that fires its own event again would never let it end.
        Event.processOutEvents();
        Assert.Equal(["a1", "a2"], _listener.Heard);
    }

    [Fact]
    public void Whoever_leaves_hears_nothing_more_even_in_the_middle()
    {
        Event.registerOut(Told, _listener.Lifetime, _listener.Leave);
        Event.fireOut(Told, 1);
        // Leave disposes the lifetime while hearing 1, so 2 is not heard though it was stored
        // before.
        Event.fireOut(Told, 2);
        Event.processOutEvents();
        Assert.Equal(["a1"], _listener.Heard);
    }

    [Fact]
    public void A_pause_holds_events_back_and_loses_none()
    {
        Event.registerOut(Told, _listener.Lifetime, _listener.Hear);
        Event.pause();
        Event.fireOut(Told, 1);
        Event.processOutEvents();
        Event.fireOut(Told, 2);
        Event.resume();
        Assert.Empty(_listener.Heard);
        Event.processOutEvents();
        Assert.Equal(["a1", "a2"], _listener.Heard);
    }

    private sealed class Listener
    {
        public Lifetime Lifetime { get; } = new();

        public List<string> Heard { get; } = [];

        public void Hear(int value) => Heard.Add($"a{value}");

        public void HearToo(int value) => Heard.Add($"b{value}");

        public void Fail(int value) => throw new InvalidOperationException();

        public void FireAgain(int value)
        {
            Hear(value);
            Event.fireOut(Again, value + 1);
        }

        public void Leave(int value)
        {
            Hear(value);
            Lifetime.Dispose();
        }
    }
}
