using System.Runtime.CompilerServices;
using System.Text;

namespace Velmora.Game.Net;

/// <summary>
/// Builds outgoing messages and hands them to the connection. <see cref="send"/> gives the bundle back to the pool:
/// do not touch it afterwards.
/// </summary>
public sealed class Bundle : NumberWriter<Bundle>
{
    public int numMessage;
    public int messageLength;
    public Message? msgtype;
    private readonly List<MemoryStream> streamList = [];
    private MemoryStream stream = new();
    private int _curMsgStreamIndex;

    /// <summary>A field found no room. With it missing every later byte would be misread, so nothing is sent.</summary>
    private bool _refused;

    public void newMessage(Message mt)
    {
        fini(false);
        msgtype = mt;
        numMessage++;
        writeUint16(mt.id);
        if (mt.msglen == -1)
        {
            writeUint16(0);
            messageLength = 0;
        }

        _curMsgStreamIndex = 0;
    }

    public void send(NetworkInterface? networkInterface)
    {
        var name = msgtype?.name;
        fini(true);
        if (_refused)
        {
            Dbg.ERROR_MSG($"Bundle::send: {name} is too large, it is not sent!");
        }
        else if (networkInterface is null || !networkInterface.trySend(streamList))
        {
            Dbg.ERROR_MSG("Bundle::send: networkInterface invalid!");
            networkInterface?.close(true);
        }

        reclaimObject();
    }

    public void clear()
    {
        foreach (var full in streamList)
        {
            full.reclaimObject();
        }

        streamList.Clear();
        stream.clear();
        numMessage = 0;
        messageLength = 0;
        _curMsgStreamIndex = 0;
        _refused = false;
        msgtype = null;
    }

    public void reclaimObject()
    {
        clear();
        reclaimObject(this);
    }

    public override void writeInteger<T>(T v)
    {
        checkStream(Unsafe.SizeOf<T>());
        stream.writeInteger(v);
    }

    public void writeString(string v)
    {
        checkStream(v.Length + 1);
        _refused |= !stream.writeString(v);
    }

    public void writeBlob(ReadOnlySpan<byte> v)
    {
        checkStream(v.Length + 4);
        _refused |= !stream.writeBlob(v);
    }

    public void writeBlob(string utf8) => writeBlob(Encoding.UTF8.GetBytes(utf8));

    /// <summary>A field is never split between two streams.</summary>
    private void checkStream(int size)
    {
        if (size > stream.space())
        {
            streamList.Add(stream);
            stream = MemoryStream.createObject();
            _curMsgStreamIndex++;
        }

        messageLength += size;
    }

    private void fini(bool issend)
    {
        if (numMessage > 0)
        {
            writeMsgLength();
            streamList.Add(stream);
            stream = MemoryStream.createObject();
        }

        if (issend)
        {
            numMessage = 0;
            msgtype = null;
        }

        _curMsgStreamIndex = 0;
    }

    private void writeMsgLength()
    {
        if (msgtype?.msglen != -1)
        {
            return;
        }

        // The length field sits in the stream in which the message began.
        var first = _curMsgStreamIndex == 0 ? stream : streamList[^_curMsgStreamIndex];
        first.data()[2] = (byte)messageLength;
        first.data()[3] = (byte)(messageLength >> 8);
        _refused |= messageLength > ushort.MaxValue;
    }
}
