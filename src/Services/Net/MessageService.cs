using System.Buffers.Binary;
using System.Collections.Frozen;

namespace Velmora.Services;

/// <summary>Cuts what a client sends into messages: id, a length where the list says so, body.</summary>
internal abstract class MessageService(
    string name,
    IReadOnlyList<MessageInfo> messages,
    TimeProvider clock,
    Action<string> log) : TcpService(name, clock, log)
{
    private const int IdSize = 2;
    private const int LengthSize = 2;

    private readonly FrozenDictionary<ushort, MessageInfo> _messages = messages.ToFrozenDictionary(info => info.Id);

    protected abstract ValueTask Receive(Connection connection, ushort messageId, ReadOnlyMemory<byte> body);

    /// <summary>The client is gone, by its own will or ours.</summary>
    protected virtual ValueTask Left(Connection connection) => ValueTask.CompletedTask;

    protected sealed override async Task Serve(Connection connection)
    {
        try
        {
            // Grows only as bytes arrive: an announced length alone costs nothing.
            var buffer = new byte[1024];
            var filled = 0;
            while (await connection.Receive(buffer.AsMemory(filled)).ConfigureAwait(false) is > 0 and var count)
            {
                filled += count;
                var used = 0;
                while (NextFrame(buffer.AsSpan(used, filled - used)) is { } frame)
                {
                    await Receive(connection, frame.Id, buffer.AsMemory(used + frame.Header, frame.Body)).ConfigureAwait(false);
                    used += frame.Header + frame.Body;
                }

                connection.Hear(count);
                filled -= used;
                Array.Copy(buffer, used, buffer, 0, filled);
                if (filled == buffer.Length)
                {
                    Array.Resize(ref buffer, buffer.Length * 2);
                }
            }
        }
        finally
        {
            await Left(connection).ConfigureAwait(false);
        }
    }

    private (ushort Id, int Header, int Body)? NextFrame(ReadOnlySpan<byte> received)
    {
        if (received.Length < IdSize)
        {
            return null;
        }

        var id = BinaryPrimitives.ReadUInt16LittleEndian(received);
        if (!_messages.TryGetValue(id, out var info))
        {
            throw new WireFaultException($"unknown message {id}");
        }

        int header = IdSize, body = info.Length;
        if (info.Length == MessageInfo.Variable)
        {
            header += LengthSize;
            if (received.Length < header)
            {
                return null;
            }

            body = BinaryPrimitives.ReadUInt16LittleEndian(received[IdSize..]);
        }

        return received.Length >= header + body ? (id, header, body) : null;
    }
}
