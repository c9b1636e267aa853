/*
 * Pins down how the static Messages bus queues and delivers. Send only queues a text, and process
 * hands it to those who were subscribed when it was sent. Listeners write into the shared _heard
 * list, whose order the tests compare. The bus outlives a test, so it is cleared before and after
 * each one.
 */
using Velmora.Engine;

namespace Velmora.Game.Tests;

/// <summary>The order in which the bus of client-side notices delivers.</summary>
public sealed class MessagesTests : IDisposable
{
    private static readonly GameMessage<string> Call = new();
    private static readonly GameMessage<string> Answer = new();

    private readonly Lifetime _lifetime = new();
    private readonly List<string> _heard = [];

    public MessagesTests() => Messages.clear();

    public void Dispose() => Messages.clear();

    [Fact]
    public void What_a_handler_sends_comes_with_the_next_delivery()
    {
        Listen("a").OnHeard = () => Messages.Send(Answer, "again");
        // Listener b is subscribed before a sends the answer, so only the rule on delivery can
        // hold "again" back until the second process.
        Messages.Subscribe(Answer, _lifetime, new Listener("b", _heard).Hear);
        Messages.Send(Call, "once");

        Messages.process();
        Assert.Equal(["a once"], _heard);
        Messages.process();
        Assert.Equal(["a once", "b again"], _heard);
    }

    [Fact]
    public void Sends_keep_their_order_and_reach_those_subscribed_then()
    {
        var a = Listen("a");
        Listen("b");
        Messages.Send(Call, "1");
        Messages.Send(Call, "2");
        // Subscribed after both sends, so neither reaches it although process has not run yet.
        Listen("late");
        Messages.process();
        Assert.Equal(["a 1", "b 1", "a 2", "b 2"], _heard);

        // Subscribing again drops what was queued, and moves to the end of the line.
        _heard.Clear();
        Messages.Send(Call, "3");
        Messages.Subscribe(Call, _lifetime, a.Hear);
        Messages.Send(Call, "4");
        Messages.process();
        Assert.Equal(["b 3", "late 3", "b 4", "late 4", "a 4"], _heard);
    }

    [Fact]
    public void A_handler_that_fails_stops_no_other()
    {
        Listen("bad").OnHeard = () => throw new InvalidOperationException("broken");
        Listen("good");
        Messages.Send(Call, "1");
        Messages.Send(Call, "2");
        Messages.process();
        Assert.Equal(["bad 1", "good 1", "bad 2", "good 2"], _heard);
    }

    [Fact]
    public void A_paused_bus_keeps_everything_and_a_handler_may_resume_it()
    {
        // Listener a pauses the bus while it handles "1", so "2" survives two calls of process.
        // The resume delivers it by itself, without another process.
        Listen("a").OnHeard = Messages.pause;
        Messages.Send(Call, "1");
        Messages.Send(Call, "2");
        Messages.process();
        Messages.process();
        Assert.Equal(["a 1"], _heard);
        Messages.resume();
        Assert.Equal(["a 1", "a 2"], _heard);
    }

    [Fact]
    public void A_listening_ends_with_its_owner_and_takes_along_what_waits()
    {
        using var stage = new Stage();
        var owner = new SceneObject(stage, "owner").Add<Owner>();
        Messages.Subscribe(Call, owner, new Listener("owner", _heard).Hear);
        Listen("other");
        Messages.Send(Call, "1");
        // The owner dies with "1" still queued for it. That text is dropped, and the later
        // subscription under the dead owner gets nothing.
        owner.Destroy();
        stage.Step();
        Messages.Subscribe(Call, owner, new Listener("too late", _heard).Hear);
        Messages.Send(Call, "2");
        Messages.process();
        Assert.Equal(["other 1", "other 2"], _heard);
    }

    private Listener Listen(string name)
    {
        // The listener is returned so that a test can set OnHeard after subscribing.
        var listener = new Listener(name, _heard);
        Messages.Subscribe(Call, _lifetime, listener.Hear);
        return listener;
    }

    private sealed class Owner : Behaviour;

    private sealed class Listener(string name, List<string> heard)
    {
        public Action? OnHeard { get; set; }

        public void Hear(string text)
        {
            // Noted before OnHeard runs, so a handler that throws still appears as "bad 1".
            heard.Add($"{name} {text}");
            OnHeard?.Invoke();
        }
    }
}
