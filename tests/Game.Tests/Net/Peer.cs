/*
 * Plays the server's side of the protocol over a real loopback socket, for both the login app and
 * the base app. Tests either go step by step with Accept, Expect and Send, or call LetIn for a
 * whole login. Every wait runs through Until, which calls Turn between checks, so client and
 * server can share one thread without blocking each other. One listener takes all connections, and
 * `_socket` is the one in use, replaced by each Accept.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Velmora.Game.Net;

namespace Velmora.Game.Tests.Net;

/// <summary>
/// A game server of raw bytes. Whenever it waits for the client, it gives the client its turns: a step and a frame.
/// </summary>
public sealed class Peer : IDisposable
{
    /// <summary>
    /// The client learns these ids from MessageList and has none of them built in, unlike Hello and
    /// Messages, which are not in that list.
    /// </summary>
    public const int Login = 10, Errors = 11, LoginTick = 12, LoginBase = 20, Relogin = 21, BaseTick = 22, Call = 23;
    public const int LoginFailed = 600, LoggedIn = 601, ErrorsReply = 602, Kicked = 603, Defs = 604, Created = 605;
    public const int Update = 606, Remote = 607, Destroyed = 608, TickReply = 609, Relogged = 610, ReloginFailed = 611;
    public const int Hello = 521, Messages = 518;

    /// <summary>Only a test that fails comes near it.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(2);

    /// <summary>
    /// Port 0 lets the system choose a free port, so tests do not collide; Port reads the chosen
    /// one.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private Socket? _socket;

    public Peer() => _listener.Start();

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>
    /// Change it before a login to make the client take the server for a new version.
    /// </summary>
    public string Digest { get; set; } = "protocol";

    /// <summary>One list serves both apps: requests, then what the server sends.</summary>
    public static byte[] MessageList { get; } = Describe(
        (Login, -1, "Loginapp_login", []),
        (Errors, 0, "Loginapp_importServerErrorsDescr", []),
        (LoginTick, 0, "Loginapp_onClientActiveTick", []),
        (LoginBase, -1, "Baseapp_loginBaseapp", []),
        (Relogin, -1, "Baseapp_reloginBaseapp", []),
        (BaseTick, 0, "Baseapp_onClientActiveTick", []),
        (Call, -1, "Entity_onRemoteMethodCall", []),
        (LoginFailed, -1, "Client_onLoginFailed", []),
        (LoggedIn, -1, "Client_onLoginSuccessfully", []),
        (ErrorsReply, -1, "Client_onImportServerErrorsDescr", []),
        (Kicked, 2, "Client_onKicked", [3]),
        (Defs, -1, "Client_onImportClientEntityDef", []),
        (Created, -1, "Client_onCreatedProxies", [5, 8, 1]),
        (Update, -1, "Client_onUpdatePropertys", []),
        (Remote, -1, "Client_onRemoteMethodCall", []),
        (Destroyed, 4, "Client_onEntityDestroyed", [8]),
        (TickReply, 0, "Client_onAppActiveTickCB", []),
        (Relogged, -1, "Client_onReloginBaseappSuccessfully", []),
        (ReloginFailed, 2, "Client_onReloginBaseappFailed", []));

    /// <summary>Avatar: coins (1, UINT64), tags (2, a list of UINT16), bad (3); onHit (7); base methods buy (8) and wave (9).</summary>
    public static byte[] EntityDefs { get; } = new Body()
        .U16(1).U16(21).Text("ARRAY").Text("TAGS").U16(3)
        .Text("Avatar").U16(1).U16(3).U16(1).U16(2).U16(0)
        .U16(1).I32(32).U16(-1).Text("coins").Text("5").U16(5)
        .U16(2).I32(32).U16(-1).Text("tags").Text("").U16(21)
        .U16(3).I32(32).U16(-1).Text("bad").Text("").U16(2)
        .U16(7).U16(-1).Text("onHit").U8(2).U16(3).U16(12)
        .U16(8).U16(-1).Text("buy").U8(2).U16(2).U16(12)
        .U16(9).U16(-1).Text("wave").U8(0)
        .Bytes;

    public void Accept()
    {
        // The old connection goes last: closing it with bytes unread would take the last reply with it.
        Until(_listener.Pending);
        Drop();
        _socket = _listener.AcceptSocket();
    }

    /// <summary>Takes the connection and resets it before the client has a turn to learn that it stood.</summary>
    public void Reset()
    {
        using var socket = _listener.AcceptSocket();
        // Spins without Turn, so the client's connect finishes and is queued as an in event, but
        // the app does not get to handle it yet.
        Assert.True(SpinWait.SpinUntil(() => Event.hasInEvents, Limit), "the client's side never stands");
        // A timeout of zero makes the close abortive: the client sees a reset, not an orderly end.
        socket.Close(0);
    }

    public void Drop() => _socket?.Dispose();

    public void Send(byte[] bytes) => _socket!.Send(bytes);

    /// <summary>
    /// Leave hasLength true only for messages listed with length -1; those of fixed length, such as
    /// Kicked with 2, carry the id and the body alone.
    /// </summary>
    public void Send(int id, Body body, bool hasLength = true)
    {
        var head = new Body().U16(id);
        Send((hasLength ? head.U16(body.Bytes.Length) : head).Raw(body.Bytes).Bytes);
    }

    /// <summary>The next request must be this one; its body is returned.</summary>
    public byte[] Expect(int id, bool hasLength = true)
    {
        var head = Read(2);
        Assert.Equal(id, BitConverter.ToUInt16(head));
        // Without a length the request is one of fixed size zero, so nothing more is read and the
        // body is empty.
        return hasLength ? Read(BitConverter.ToUInt16(Read(2))) : [];
    }

    public void ExpectSilence()
    {
        // Twenty turns give the client time to act. Bytes left unread from before would count as
        // noise too, so read all expected requests first.
        for (var i = 0; i < 20; i++)
        {
            Turn();
        }

        Assert.Equal(0, _socket!.Available);
    }

    /// <summary>A whole login up to the player's entity. True when the client had to ask for the definitions.</summary>
    public bool LetIn(ulong coins = 100)
    {
        Accept();
        Expect(4);
        SayHello();
        // Looks at the id without taking it, because the next request is either 5 or Login,
        // depending on what the client knows.
        var asked = Peek() == 5;
        if (asked)
        {
            Expect(5, false);
            Send(Messages, new Body().Raw(MessageList));
            Expect(Errors, false);
            Send(ErrorsReply, new Body().U16(1).U16(9).Blob("KICK").Blob("schon da"));
        }

        Expect(Login);
        // Sends the client to this same listener as the base app, which is why one Port is enough.
        Send(LoggedIn, new Body().Text("ticket").Text("127.0.0.1").U16(Port).Blob([]));
        Accept();
        Expect(200);
        SayHello();
        // The choice made on the first connection holds for the second: a client that knew the
        // login app's messages must not ask the base app either.
        if (asked)
        {
            Expect(207, false);
            Send(Messages, new Body().Raw(MessageList));
            Expect(208, false);
            Send(Defs, new Body().Raw(EntityDefs));
        }

        Assert.Equal(new Body().Text("ticket").Text("word").Bytes, Expect(LoginBase));
        // The property is sent before the entity it belongs to, so each login also tests that the
        // client keeps early values. 77 is the entity's id and 4711 its uuid.
        Send(Update, new Body().I32(77).U16(1).U64(coins));
        Send(Created, new Body().U64(4711).I32(77).Text("Avatar"));
        // Waiting for inited, not just for a player, makes sure that __init__ has run before the
        // test goes on.
        Until(() => EntityNetApp.app!.player() is { inited: true });
        return asked;
    }

    public void SayHello() =>
        Send(Hello, new Body().Text("1.3.12").Text("0.1.0").Text(Digest).Text("entities").I32(2));

    public static void Until(Func<bool> done)
    {
        // The condition is checked before the first turn, so one that holds already gives the
        // client no turn at all.
        var start = Stopwatch.GetTimestamp();
        while (!done())
        {
            Assert.True(Stopwatch.GetElapsedTime(start) < Limit, "what the test waits for does not come");
            Turn();
        }
    }

    public void Dispose()
    {
        Drop();
        _listener.Dispose();
    }

    private static void Turn()
    {
        // An app with its own thread steps itself; stepping it here as well would run it on two
        // threads. Its events are still handed out below, on the test's thread.
        if (EntityNetApp.app is not EntityNetAppThread)
        {
            EntityNetApp.app?.process(0);
        }

        Event.processOutEvents();
        Thread.Yield();
    }

    private int Peek()
    {
        Until(() => _socket!.Available >= 2);
        var head = new byte[2];
        // Peek leaves both bytes in the socket for the following Expect.
        _socket!.Receive(head, SocketFlags.Peek);
        return BitConverter.ToUInt16(head);
    }

    private byte[] Read(int size)
    {
        // Waits until all bytes are there, so the single Receive below can fill the whole array
        // and never blocks the shared thread.
        Until(() => _socket!.Available >= size);
        var bytes = new byte[size];
        Assert.Equal(size, size == 0 ? 0 : _socket!.Receive(bytes));
        return bytes;
    }

    private static byte[] Describe(params (int Id, int Length, string Name, byte[] Args)[] messages)
    {
        var body = new Body().U16(messages.Length);
        foreach (var (id, length, name, args) in messages)
        {
            // The byte after the name is 0 for a fixed empty message or one with listed arguments,
            // otherwise -1, written as FF. Kicked becomes 5B 02, 02 00, its name with a zero, then
            // 00 01 03.
            body.U16(id).U16(length).Text(name).U8(length == 0 || args.Length > 0 ? 0 : -1).U8(args.Length).Raw(args);
        }

        return body.Bytes;
    }
}
