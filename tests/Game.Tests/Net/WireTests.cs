/*
 * Checks how the client cuts a byte stream into messages, how values and entity types are written
 * and read, and how long requests go out. The constructor feeds a small message list to the
 * reader, which ties ids 30 to 32 to the handlers of Recorder; the framing tests then send raw
 * bytes through Feed and compare what Recorder noted. Tests that need a logged-in client call
 * LogInAnew first, which resets that list and then logs in with Peer.
 */
using Velmora.Game.Net;
using MemoryStream = Velmora.Game.Net.MemoryStream;

namespace Velmora.Game.Tests.Net;

/// <summary>Frames and values, byte by byte.</summary>
public sealed class WireTests : NetTest
{
    private readonly Recorder _client;

    public WireTests()
    {
        _client = new Recorder(Args());
        // Each entry is id, body length, handler name, one more byte, argument count and argument
        // types. Length -1 announces a body whose size travels with each message; 0 and 3 are
        // fixed, so no size follows the id. Type 3 is read as two bytes and type 2 as one, which
        // makes up the 3 of Client_onTyped.
        var list = new Body().U16(3)
            .U16(30).U16(-1).Text("Client_onBody").U8(-1).U8(0)
            .U16(31).U16(0).Text("Client_onNothing").U8(0).U8(0)
            .U16(32).U16(3).Text("Client_onTyped").U8(0).U8(2).U8(3).U8(2);
        Feed(new Body().U16(Peer.Messages).U16(list.Bytes.Length).Raw(list.Bytes).Bytes, new MessageReader(null), 1000);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(7)]
    [InlineData(100000)]
    public void Messages_come_whole_however_the_bytes_arrive(int portion)
    {
        var large = new byte[70000];
        // The mark in the last byte shows that the end of the large body arrived, not only its
        // size.
        large[69999] = 9;
        // A size of 0xFFFF says that the true one follows in four bytes, here 70000. In portions
        // of one byte even ids and sizes are split, so the reader has to keep its place between
        // calls.
        var bytes = new Body()
            .U16(30).U16(2).Raw(5, 6)
            .U16(31)
            .U16(30).U16(0)
            .U16(30).U16(0xFFFF).I32(70000).Raw(large)
            .U16(32).U16(500).U8(7)
            .Bytes;
        Feed(bytes, new MessageReader(null), portion);
        Assert.Equal(["2 bytes, last 6", "nothing", "0 bytes, last 0", "70000 bytes, last 9", "typed 500 7"], _client.Got);
    }

    [Theory]
    [InlineData("an unknown message", new byte[] { 99, 0 })]
    [InlineData("a body no server sends", new byte[] { 30, 0, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0x7F })]
    [InlineData("a list that claims more than there is", new byte[] { 6, 2, 2, 0, 9, 0 })]
    public void After_a_broken_message_nothing_more_is_read(string what, byte[] bytes)
    {
        var reader = new MessageReader(null);
        // Message 31 is valid and would be noted as "nothing". It follows once in the same bytes
        // and once in a later call, so the refusal has to outlast the call.
        Feed([.. bytes, 31, 0], reader, 1000);
        Feed([31, 0], reader, 1000);
        Assert.True(_client.Got.Count == 0, what);
    }

    [Fact]
    public void Numbers_texts_and_blobs_have_their_wire_form()
    {
        var stream = new MemoryStream();
        stream.writeUint16(0x1234);
        stream.writeInt32(-2);
        stream.writeString("ab\0é");
        stream.writeBlob([7, 8, 9]);
        stream.writeFloat(1);
        // Low bytes come first, a text ends with a zero and a blob starts with its size in four
        // bytes. A zero inside the text would end it early, so it is written as a question mark,
        // as is the letter outside ASCII.
        byte[] expected = [0x34, 0x12, 0xFE, 0xFF, 0xFF, 0xFF, .. "ab??"u8, 0, 3, 0, 0, 0, 7, 8, 9, 0, 0, 0x80, 0x3F];
        Assert.Equal(expected, stream.getbuffer());
        Assert.Equal(0x1234, stream.readUint16());
        Assert.Equal(-2, stream.readInt32());
        Assert.Equal("ab??", stream.readString());
        Assert.Equal([7, 8, 9], stream.readBlob());
        Assert.Equal(1f, stream.readFloat());
        Assert.Throws<MalformedMessageException>(() => stream.readUint8());
    }

    [Theory]
    [InlineData(new byte[] { 0xFF, 0xFF, 0xFF, 0xFF, 1 })]
    [InlineData(new byte[] { 2, 0, 0, 0, 1 })]
    public void A_blob_longer_than_its_message_is_refused(byte[] bytes)
    {
        var stream = new MemoryStream();
        stream.append(bytes);
        Assert.Throws<MalformedMessageException>(stream.readBlob);
    }

    [Fact]
    public void A_long_request_crosses_streams_and_keeps_its_length()
    {
        LogInAnew();
        var player = Player;
        player.baseCall("buy", 1, new string('a', 5000));
        player.baseCall("wave");
        Assert.Equal(new Body().I32(77).U16(8).U8(1).Blob(new string('a', 5000)).Bytes, Peer.Expect(Peer.Call));
        Peer.Expect(Peer.Call);

        var bundle = Bundle.createObject();
        bundle.newMessage(Message.messages["Entity_onRemoteMethodCall"]);
        for (var i = 0; i < 3; i++)
        {
            bundle.writeBlob(new byte[4000]);
        }

        bundle.newMessage(Message.messages["Baseapp_loginBaseapp"]);
        bundle.send(EntityNetApp.app!.networkInterface());
        // Three blobs of 4 + 4000 bytes make 12012, and the empty login after them shows that the
        // next message still begins in the right place.
        Assert.Equal(12012, Peer.Expect(Peer.Call).Length);
        Assert.Empty(Peer.Expect(Peer.LoginBase));
    }

    [Theory]
    [InlineData("INT8", 200, false)]
    [InlineData("UINT8", 200, true)]
    [InlineData("UINT8", -1, false)]
    [InlineData("UINT8", true, true)]
    [InlineData("UINT8", 'a', true)]
    [InlineData("UINT64", ulong.MaxValue, true)]
    [InlineData("INT64", ulong.MaxValue, false)]
    [InlineData("UINT64", 1e30, false)]
    [InlineData("UINT16", double.NaN, false)]
    [InlineData("UINT16", "5", false)]
    [InlineData("STRING", 5, false)]
    [InlineData("UNICODE", "5", true)]
    [InlineData("FLOAT", 5, false)]
    [InlineData("FLOAT", 1e300, false)]
    [InlineData("DOUBLE", 5f, true)]
    [InlineData("BLOB", null, false)]
    public void Types_accept_what_they_can_send(string type, object? value, bool accepted) =>
        Assert.Equal(accepted, EntityDef.datatypes[type]!.isSameType(value));

    [Fact]
    public void Types_that_hold_themselves_are_not_used()
    {
        LogInAnew();
        // Type 40 has fields of type 41, and 41 is an array of 40, so neither can ever be
        // resolved. Type 42 has no name and is found as Null_42.
        var body = new Body().U16(3)
            .U16(40).Text("FIXED_DICT").Text("A").U8(2).Text("").Text("x").U16(41).Text("y").U16(41)
            .U16(41).Text("ARRAY").Text("B").U16(40)
            .U16(42).Text("FIXED_DICT").Text("").U8(2).Text("").Text("z").U16(2).Text("a").U16(3)
            .Text("Clan").U16(9).U16(1).U16(0).U16(0).U16(0)
            .U16(1).I32(32).U16(-1).Text("endless").Text("").U16(40);
        Peer.Send(Peer.Defs, body);
        Peer.Until(() => EntityDef.moduledefs.ContainsKey("Clan"));
        Assert.Null(EntityDef.datatypes["A"]);
        Assert.Null(EntityDef.moduledefs["Clan"].propertys["endless"].utype);

        var record = EntityDef.datatypes["Null_42"]!;
        Assert.True(record.isSameType(new Dictionary<string, object?> { ["a"] = 1, ["z"] = 2 }));
        Assert.False(record.isSameType(new Dictionary<string, object?> { ["a"] = 1 }));
        var stream = new MemoryStream();
        stream.append([2, 1, 0]);
        // Fields are read in the order of their definition, z before a: one byte 2, then the two
        // bytes 1 and 0 as the number 1.
        Assert.Equal(new Dictionary<string, object?> { ["z"] = (byte)2, ["a"] = (ushort)1 }, record.createFromStream(stream));
    }

    private void LogInAnew()
    {
        _client.resetMessages();
        Login();
        Peer.LetIn();
    }

    private static void Feed(byte[] bytes, MessageReader reader, int portion)
    {
        for (var at = 0; at < bytes.Length; at += portion)
        {
            reader.process(bytes, at, Math.Min(portion, bytes.Length - at));
        }
    }

    public sealed class Recorder(EntityNetArgs args) : EntityNetApp(args)
    {
        public List<string> Got { get; } = [];

        public void Client_onBody(MemoryStream stream)
        {
            var body = stream.getbuffer();
            Got.Add($"{body.Length} bytes, last {body.LastOrDefault()}");
        }

        public void Client_onNothing() => Got.Add("nothing");

        public void Client_onTyped(ushort a, int b) => Got.Add($"typed {a} {b}");
    }
}
