using Velmora.Game.Net;

namespace Velmora.Game.Tests.Net;

public sealed class EventTests : IDisposable
{
    private readonly Listener _listener = new();

    public EventTests() => Event.clear();

    public void Dispose() => Event.clear();

    [Fact]
    public void Events_wait_for_their_turn_and_keep_their_order()
    {
        Assert.True(Event.registerOut("x", _listener, nameof(Listener.Hear)));
        Event.registerOut("x", _listener, nameof(Listener.Fail));
        Event.registerOut("x", _listener, nameof(Listener.HearToo));
        Event.registerOut("x", _listener, nameof(Listener.HearToo));
        Assert.False(Event.registerOut("x", _listener, "Nobody"));
        Event.fireOut("x", 1);
        Event.fireOut("x", 2);
        Event.fireOut("x", "no number");
        Event.fireIn("x", 3);
        Assert.Empty(_listener.Heard);
        Event.processOutEvents();
        Assert.Equal(["a1", "b1", "a2", "b2"], _listener.Heard);
    }

    [Fact]
    public void What_a_handler_fires_comes_next_time()
    {
        Event.registerOut("again", _listener, nameof(Listener.Again));
        Event.fireOut("again", 1);
        Event.processOutEvents();
        Assert.Equal(["a1"], _listener.Heard);
        Event.processOutEvents();
        Assert.Equal(["a1", "a2"], _listener.Heard);
    }

    [Fact]
    public void Whoever_leaves_hears_nothing_more_even_in_the_middle()
    {
        Event.registerOut("x", _listener, nameof(Listener.Leave));
        Event.fireOut("x", 1);
        Event.fireOut("x", 2);
        Event.processOutEvents();
        Assert.Equal(["a1"], _listener.Heard);
        Assert.False(Event.hasRegisterOut("x"));
    }

    [Fact]
    public void A_pause_holds_events_back_and_loses_none()
    {
        Event.registerOut("x", _listener, nameof(Listener.Hear));
        Event.pause();
        Event.fireOut("x", 1);
        Event.processOutEvents();
        Event.fireOut("x", 2);
        Event.resume();
        Assert.Empty(_listener.Heard);
        Event.processOutEvents();
        Assert.Equal(["a1", "a2"], _listener.Heard);
    }

    private sealed class Listener
    {
        public List<string> Heard { get; } = [];

        public void Hear(int value) => Heard.Add($"a{value}");

        public void HearToo(long value) => Heard.Add($"b{value}");

        public void Fail(int value) => throw new InvalidOperationException();

        public void Again(int value)
        {
            Hear(value);
            Event.fireOut("again", value + 1);
        }

        public void Leave(int value)
        {
            Hear(value);
            Event.deregisterOut(this);
        }
    }
}
