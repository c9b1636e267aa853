/*
 * Runs a state machine over the incoming bytes, which may be split anywhere. Each message is a
 * 2-byte id, then a 2-byte length if Message.msglen is -1, then a 4-byte length if that one is
 * 0xFFFF, then the body. process gathers one piece at a time in stream, and Advance interprets it
 * and calls Expect for the next. A failure stops the reader for good and queues a request to close
 * the connection.
 */
namespace Velmora.Game.Net;

/// <summary>Cuts the received bytes into messages and has each one handled.</summary>
public sealed class MessageReader(NetworkInterface? networkInterface)
{
    /// <summary>Far above anything a game server has to say at once.</summary>
    public const int LargestBody = 16 * 1024 * 1024;

    private readonly MemoryStream stream = new();
    private ushort msgid;
    /// <summary>
    /// Bytes still missing from the current piece; a message starts with its 2-byte id.
    /// </summary>
    private uint expectSize = 2;
    private READ_STATE state = READ_STATE.READ_STATE_MSGID;
    /// <summary>
    /// Checked before each piece, so a handler that calls stop also ends the chunk being read.
    /// </summary>
    private volatile bool _stopped;

    private enum READ_STATE
    {
        READ_STATE_MSGID = 0,
        READ_STATE_MSGLEN = 1,
        READ_STATE_MSGLEN_EX = 2,
        READ_STATE_BODY = 3,
    }

    /// <summary>The connection is of no more use: what else came by it is not read.</summary>
    public void stop() => _stopped = true;

    public void process(byte[] datas, int offset, int length) => process(datas.AsSpan(offset, length));

    public void process(ReadOnlySpan<byte> datas)
    {
        try
        {
            while (!_stopped && datas.Length > 0)
            {
                // Takes no more than the current piece needs. With a fixed body of 3, a chunk of 7
                // bytes is cut into 2, 3 and 2.
                var part = (int)Math.Min(expectSize, (uint)datas.Length);
                stream.append(datas[..part]);
                datas = datas[part..];
                expectSize -= (uint)part;

                // A piece may be complete without a further byte: an empty body follows its header at once.
                while (!_stopped && expectSize == 0)
                {
                    Advance();
                }
            }
        }
        catch (Exception e)
        {
            // Exceptions thrown by message handlers arrive here too and also end the connection;
            // msgid is the last id read.
            var name = Message.clientMessages.GetValueOrDefault(msgid)?.name;
            var text = e is MalformedMessageException ? e.Message : e.ToString();
            Fail($"MessageReader::process(): message {name}({msgid}) cannot be read, closing the connection: {text}");
        }
    }

    private void Advance()
    {
        switch (state)
        {
            case READ_STATE.READ_STATE_MSGID:
                msgid = stream.readUint16();
                // For an unknown id Find has already stopped the reader, which ends the loop
                // although expectSize is still 0.
                if (Find() is { } found)
                {
                    Expect(
                        found.msglen == -1 ? READ_STATE.READ_STATE_MSGLEN : READ_STATE.READ_STATE_BODY,
                        found.msglen == -1 ? 2 : (uint)found.msglen);
                }

                break;
            case READ_STATE.READ_STATE_MSGLEN:
                var length = stream.readUint16();
                Expect(
                    length == 0xFFFF ? READ_STATE.READ_STATE_MSGLEN_EX : READ_STATE.READ_STATE_BODY,
                    length == 0xFFFF ? 4u : length);
                break;
            case READ_STATE.READ_STATE_MSGLEN_EX:
                var extended = stream.readUint32();
                // Refused before any of the body is buffered; exactly 16777216 bytes still pass.
                if (extended > LargestBody)
                {
                    throw new MalformedMessageException($"a body of {extended} bytes");
                }

                Expect(READ_STATE.READ_STATE_BODY, extended);
                break;
            case READ_STATE.READ_STATE_BODY:
                if (Find() is { } message)
                {
                    // The handler reads the shared buffer, so it must copy what it keeps. Bytes it
                    // leaves unread are dropped by Expect and cannot shift the next message.
                    message.handleMessage(stream);
                    Expect(READ_STATE.READ_STATE_MSGID, 2);
                }

                break;
        }
    }

    private void Expect(READ_STATE next, uint size)
    {
        stream.clear();
        state = next;
        expectSize = size;
    }

    private Message? Find()
    {
        if (Message.clientMessages.TryGetValue(msgid, out var message))
        {
            return message;
        }

        Fail($"MessageReader::process(): broken msgid '{msgid}'!");
        return null;
    }

    private void Fail(string text)
    {
        Dbg.ERROR_MSG(text);
        _stopped = true;
        EntityNetApp.app?.distrustDefinitions();
        // Only queued: the close happens when in-events are next delivered.
        Event.fireIn(ClientEvents._closeNetwork, networkInterface);
    }
}
