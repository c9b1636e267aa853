/*
 * Exchanges framed messages with the services over a loopback socket. A frame is a two-byte id, a
 * size where the message has no fixed one, and the body. Two tables translate between names and
 * ids; they begin with what Greet needs to fetch an app's full list, and Greet adds the rest, so
 * it goes before other messages. Send encodes through Body, and Next decodes one frame for Expect,
 * ExpectClosed and Greet. Next reads a frame in several steps, so only one call may run at a time.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Velmora.Tests;

/// <summary>
/// A client at the level of bytes, with a reader of its own. It knows the nine fixed messages and
/// learns the others, and the account, from what the services publish.
/// </summary>
public sealed class WireClient : IDisposable
{
    /// <summary>
    /// Holds for each connect, read and write by itself. Running out throws TimeoutException, which
    /// Next does not catch, so silence is not mistaken for a closed connection.
    /// </summary>
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(20);

    private readonly TcpClient _socket = new() { NoDelay = true };
    /// <summary>
    /// A length of -1 means that the size is sent with the message; from 0 up it is the fixed size
    /// of the body, and no size is sent.
    /// </summary>
    private Dictionary<ushort, (string Name, short Length)> _incoming = new()
    {
        [518] = ("Client_onImportClientMessages", -1),
        [521] = ("Client_onHelloCB", -1),
        [522] = ("Client_onScriptVersionNotMatch", -1),
        [523] = ("Client_onVersionNotMatch", -1),
    };

    private Dictionary<string, (ushort Id, short Length)> _outgoing = new()
    {
        ["Loginapp_hello"] = (4, -1),
        ["Loginapp_importClientMessages"] = (5, 0),
        ["Baseapp_hello"] = (200, -1),
        ["Baseapp_importClientMessages"] = (207, 0),
        ["Baseapp_importClientEntityDef"] = (208, 0),
    };

    public static async Task<WireClient> Connect(int port)
    {
        var client = new WireClient();
        await client._socket.ConnectAsync(IPAddress.Loopback, port).WaitAsync(Limit);
        return client;
    }

    /// <summary>A new connection that already knows the messages of this one.</summary>
    public async Task<WireClient> ConnectAgain(int port)
    {
        var client = await Connect(port);
        (client._incoming, client._outgoing) = (_incoming, _outgoing);
        // Both clients now share the same two tables, so a later Greet on either changes them for
        // both.
        return client;
    }

    /// <summary>
    /// The type of each value picks its encoding: "Hi" and (ushort)3 give 48 69 00 03 00. An int in
    /// place of a ushort would add two bytes and shift all that follows. Types not listed throw.
    /// </summary>
    public static byte[] Body(params object[] values)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (var value in values)
        {
            switch (value)
            {
                case sbyte number: writer.Write(number); break;
                case byte number: writer.Write(number); break;
                case ushort number: writer.Write(number); break;
                case int number: writer.Write(number); break;
                case uint number: writer.Write(number); break;
                case ulong number: writer.Write(number); break;
                case string text:
                    writer.Write(Encoding.ASCII.GetBytes(text));
                    writer.Write((byte)0);
                    break;
                // Unlike a string, which ends with a zero byte, a blob begins with its length in
                // four bytes.
                case byte[] blob:
                    writer.Write(blob.Length);
                    writer.Write(blob);
                    break;
                default: throw new ArgumentException(value.GetType().Name);
            }
        }

        return stream.ToArray();
    }

    /// <summary>
    /// Takes one character per byte and consumes the closing zero, so the reader stands at the next
    /// field. Without that zero it throws at the end of the stream.
    /// </summary>
    public static string Text(BinaryReader reader)
    {
        var text = new StringBuilder();
        while (reader.ReadByte() is > 0 and var letter)
        {
            text.Append((char)letter);
        }

        return text.ToString();
    }

    public async Task Send(string message, params object[] values)
    {
        var (id, length) = _outgoing[message];
        var body = Body(values);
        // A fixed-size message carries no size, so a body of another length would put the receiver
        // out of step.
        Assert.True(length < 0 || length == body.Length);
        await SendBytes([.. Body(id), .. length < 0 ? Body((ushort)body.Length) : [], .. body]);
    }

    public Task SendBytes(byte[] bytes) => _socket.GetStream().WriteAsync(bytes).AsTask().WaitAsync(Limit);

    /// <summary>The next message; null when the services closed the connection.</summary>
    public async Task<(string Name, BinaryReader Body)?> Next()
    {
        try
        {
            var (name, length) = _incoming[BitConverter.ToUInt16(await Read(2))];
            var size = length >= 0 ? (uint)length : BitConverter.ToUInt16(await Read(2));
            // 0xFFFF is no size but says that the real one follows in four bytes: a body of 70000
            // bytes comes as id, FF FF, 70000.
            if (length < 0 && size == 0xFFFF)
            {
                size = BitConverter.ToUInt32(await Read(4));
            }

            return (name, new BinaryReader(new MemoryStream(await Read((int)size))));
        }
        catch (IOException)
        {
            // The end of the stream is an IOException too, so a connection lost in the middle of a
            // message also gives null.
            return null;
        }
    }

    public async Task<BinaryReader> Expect(string message)
    {
        var next = await Next();
        Assert.Equal(message, next?.Name);
        return next!.Value.Body;
    }

    public async Task ExpectClosed() => Assert.Null(await Next());

    /// <summary>Hello, and the app's message list.</summary>
    public async Task<(string Protocol, string Definition)> Greet(string app)
    {
        await Send($"{app}_hello", "1.3.12", "0.1.0", Array.Empty<byte>());
        var hello = await Expect("Client_onHelloCB");
        // Two texts stand before the digests and are passed over.
        Text(hello);
        Text(hello);
        var digests = (Text(hello), Text(hello));

        await Send($"{app}_importClientMessages");
        var list = await Expect("Client_onImportClientMessages");
        for (var count = list.ReadUInt16(); count > 0; count--)
        {
            var (id, length, name) = (list.ReadUInt16(), list.ReadInt16(), Text(list));
            // These fields are not used, but each entry begins right where the last one ends, so
            // they must be read.
            list.ReadSByte();
            list.ReadBytes(list.ReadByte());
            if (name.StartsWith("Client_"))
            {
                // Assigned by index, not added, because the list may name messages the table
                // already has.
                _incoming[id] = (name, length);
            }
            else
            {
                _outgoing[name] = (id, length);
            }
        }

        return digests;
    }

    public void Dispose() => _socket.Dispose();

    private async Task<byte[]> Read(int count)
    {
        var bytes = new byte[count];
        // One read from a socket may bring fewer bytes than asked for; ReadExactlyAsync goes on
        // until the array is full or the stream ends.
        await _socket.GetStream().ReadExactlyAsync(bytes).AsTask().WaitAsync(Limit);
        return bytes;
    }
}
