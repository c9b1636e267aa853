/*
 * Checks the time after login: updates, calls, lost connections, heartbeats and bad input. Most
 * tests begin with Enter, which logs in and stops when the entity is ready, then send raw messages
 * and compare Player.Diary or Heard. Heard is cleared after entering where it is compared, because
 * the login itself reports connections. Both lists grow only while Peer gives turns, so each check
 * follows an Until, an Expect or a similar wait.
 */
using Velmora.Game.Net;

namespace Velmora.Game.Tests.Net;

public sealed class SessionTests : NetTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_servers_doings_reach_the_entity_on_the_main_thread_in_order(bool ownThread)
    {
        var args = Args();
        // The hand clock stands still unless a test moves it, so the case with its own thread gets
        // a running one.
        args.clock = TimeProvider.System;
        args.threadUpdateHZ = 500;
        _ = ownThread ? new EntityNetAppThread(args) : new EntityNetApp(args);
        Login();
        Peer.LetIn();
        var player = Player;
        player.Diary.Clear();
        // One message with two properties: coins as 300, then tags as a count of 2 and the values
        // 8 and 9.
        Peer.Send(Peer.Update, new Body().I32(77).U16(1).U64(300).U16(2).I32(2).U16(8).U16(9));
        Peer.Send(Peer.Remote, new Body().I32(77).U16(7).U16(40).Blob("Zoë"));
        Peer.Send(Peer.Update, new Body().I32(77).U16(1).U64(1));
        Peer.Send(Peer.Destroyed, new Body().I32(77), false);
        Peer.Until(() => player.Diary.Contains("destroyed"));
        Assert.Equal(["coins 100->300", "tags 8,9", "hit 40 by Zoë", "coins 300->1", "destroyed"], player.Diary);
        // Threads was not cleared with the diary, so this covers __init__ and the first setters
        // too.
        Assert.Equal([Environment.CurrentManagedThreadId], player.Threads);
    }

    [Fact]
    public void Calls_carry_their_arguments_and_bad_ones_leave_nothing_behind()
    {
        Enter();
        Player.baseCall("buy", true, "für");
        // True travels as the byte 1, and the text as a UTF-8 blob whose length counts bytes: 4
        // for the three letters.
        Assert.Equal(new Body().I32(77).U16(8).U8(1).Blob("für").Bytes, Peer.Expect(Peer.Call));
        Assert.Throws<ArgumentException>(() => Player.baseCall("buy", 256, "x"));
        Player.baseCall("buy", 1);
        // A missing argument, an unknown method and a text too long for the buffer must send
        // nothing and throw nothing. The wave that follows proves it, for it has to be the very
        // next request.
        Player.baseCall("steal");
        Player.baseCall("buy", 1, new string('x', 6000));
        Player.baseCall("wave");
        Assert.Equal(new Body().I32(77).U16(9).Bytes, Peer.Expect(Peer.Call));
    }

    [Fact]
    public void Small_buffers_carry_long_messages_in_and_refuse_long_ones_out_whole()
    {
        var args = Args();
        args.SEND_BUFFER_MAX = 100;
        args.RECV_BUFFER_MAX = 100;
        _ = new EntityNetApp(args);
        Login();
        Peer.LetIn();
        for (var length = 75; length <= 85; length++)
        {
            // 15 bytes around the text, and one of the buffer stays free.
            Player.baseCall("buy", 1, new string('x', length));
            // With 84 letters the message takes 99 bytes of 100 and goes out; with 85 it would
            // take 100 and is refused.
            if (length <= 84)
            {
                // The body is the entity id (4), method (2), byte (1), text length (4) and the
                // text; the other 4 of the 15 bytes are message id and body length.
                Assert.Equal(11 + length, Peer.Expect(Peer.Call).Length);
            }
        }

        Player.baseCall("wave");
        Assert.Equal(6, Peer.Expect(Peer.Call).Length);
    }

    [Fact]
    public void A_lost_connection_is_told_once_and_taken_up_again_with_the_same_entity()
    {
        Enter();
        var player = Player;
        Heard.Clear();
        Peer.Drop();
        Peer.Until(() => Heard.Count > 0);
        Assert.Equal(["disconnected"], Heard);

        EntityNetApp.getSingleton().reloginBaseapp();
        // The second call comes while the first is under way and must not open another connection
        // or bring another report.
        EntityNetApp.getSingleton().reloginBaseapp();
        Peer.Accept();
        // Relogin names the entity by uuid and id besides ticket and password, so the server can
        // find the one still alive.
        Assert.Equal(new Body().Text("ticket").Text("word").U64(4711).I32(77).Bytes, Peer.Expect(Peer.Relogin));
        Peer.Send(Peer.Relogged, new Body().U64(5000));
        Peer.Until(() => Heard.Contains("relogged"));
        Assert.Equal(["disconnected", "connected", "relogged"], Heard);
        Assert.Same(player, Player);
        Assert.Equal(5000ul, EntityNetApp.getSingleton().entity_uuid);

        // While connected, a further relogin must do nothing.
        EntityNetApp.getSingleton().reloginBaseapp();
        Peer.ExpectSilence();
    }

    [Fact]
    public void The_last_word_before_the_connection_ends_is_heard()
    {
        Enter();
        Heard.Clear();
        Peer.Send(Peer.Kicked, new Body().U16(9), false);
        // The message may still be unread when the end of the connection is noticed; it has to be
        // delivered first.
        Peer.Drop();
        Peer.Until(() => Heard.Contains("disconnected"));
        Assert.Equal(["kicked 9", "disconnected"], Heard);
    }

    [Fact]
    public void Six_heartbeats_without_an_answer_end_the_connection()
    {
        Enter();
        Heard.Clear();
        Beat();
        // The answer has no visible effect, so an update follows it. Once the coins show 2, the
        // answer has been handled too, and the count of unanswered beats starts from there.
        Peer.Send(Peer.TickReply, new Body(), false);
        Peer.Send(Peer.Update, new Body().I32(77).U16(1).U64(2));
        Peer.Until(() => Player.Diary[^1].EndsWith("->2"));
        for (var i = 0; i < 6; i++)
        {
            Beat();
        }

        // The six beats above are all sent and left unanswered; the moment for a seventh ends the
        // connection instead.
        Clock.Pass(5001);
        Peer.Until(() => Heard.Contains("disconnected"));

        void Beat()
        {
            Clock.Pass(5000);
            // Nothing is sent at exactly 5000 ms; one millisecond more brings the tick.
            Peer.ExpectSilence();
            Clock.Pass(1);
            Peer.Expect(Peer.BaseTick, false);
        }
    }

    [Fact]
    public void A_server_that_is_not_there_is_reported()
    {
        _ = new EntityNetApp(Args());
        // Args has read the port already, so the client calls a port where nobody listens any
        // more.
        Peer.Dispose();
        Login();
        Peer.Until(() => Heard.Count > 0);
        Assert.Equal(["unreachable"], Heard);
    }

    [Fact]
    public void A_connection_that_is_reset_at_once_is_reported()
    {
        var app = new EntityNetApp(Args());
        Login();
        // One step lets the app take up the login and begin to connect; Reset itself gives no
        // turns.
        app.process(0);
        Peer.Reset();
        // Either report will do, since the reset may be noticed while connecting or just after.
        Peer.Until(() => Heard.Contains("disconnected") || Heard.Contains("unreachable"));
    }

    [Fact]
    public void Garbage_ends_the_connection_and_the_client_lives_on()
    {
        Enter();
        Heard.Clear();
        // EE EE reads as an id that MessageList does not contain.
        Peer.Send([0xEE, 0xEE, 1, 2, 3]);
        Peer.Until(() => Heard.Count > 0);
        Assert.Equal(["disconnected"], Heard);
        Login();
        Peer.LetIn();
    }

    [Fact]
    public void A_setter_that_fails_keeps_nothing_else_from_the_player()
    {
        Enter();
        Heard.Clear();
        // The setter for bad throws on 1, yet coins in the same message must still be set, and the
        // connection must stay.
        Peer.Send(Peer.Update, new Body().I32(77).U16(3).U8(1).U16(1).U64(6));
        Peer.Until(() => Player.Diary[^1] == "coins 100->6");
        Assert.Empty(Heard);
    }

    private void Enter()
    {
        _ = new EntityNetApp(Args());
        Login();
        Peer.LetIn();
    }
}
