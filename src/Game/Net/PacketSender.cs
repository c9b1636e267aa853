/*
 * Copies outgoing messages into a ring and sends them from a background loop. send stores the
 * bytes under _sendingObj and starts _asyncSend unless _sending says that a loop is running; the
 * loop sends from _spos up to _wpos and ends when the two meet. Both positions count up without
 * wrapping and are taken modulo the buffer length for indexing. The lock covers the positions and
 * the flag, but not the socket call.
 */
using System.Net.Sockets;

namespace Velmora.Game.Net;

/// <summary>A ring of bytes on their way out, emptied in the background.</summary>
public sealed class PacketSender
{
    private readonly Lock _sendingObj = new();
    private readonly NetworkInterface _networkInterface;
    private readonly Socket _socket;
    private readonly byte[] _buffer;
    private long _wpos;
    private long _spos;
    private bool _sending;

    public PacketSender(NetworkInterface networkInterface, Socket socket, int size)
    {
        _networkInterface = networkInterface;
        _socket = socket;
        _buffer = new byte[size];
    }

    ~PacketSender() => Dbg.DEBUG_MSG("PacketSender::~PacketSender(), destroyed!");

    /// <summary>Bytes that were ever queued.</summary>
    public long total => Volatile.Read(ref _wpos);

    /// <summary>Queues all of the streams or, when they do not fit, none: half a message would spoil all that follow.</summary>
    public bool send(List<MemoryStream> streams)
    {
        var n = 0;
        foreach (var stream in streams)
        {
            n += stream.length();
        }

        if (n <= 0)
        {
            return true;
        }

        lock (_sendingObj)
        {
            // One byte stays free.
            var room = _buffer.Length - (int)(_wpos - _spos) - 1;
            // With 8 bytes and 3 still unsent the room is 4, so a batch of 5 is refused before
            // anything is copied.
            if (n > room)
            {
                Dbg.ERROR_MSG("PacketSender::send(): no space, Please adjust 'SEND_BUFFER_MAX'! "
                    + $"data({n}) > space({room}), wpos={_wpos}, spos={_spos % _buffer.Length}");
                return false;
            }

            foreach (var stream in streams)
            {
                var data = stream.unread();
                var at = (int)(_wpos % _buffer.Length);
                // Splits the data at the end of the buffer: with 8 bytes and at 6, 5 bytes go as 2
                // at 6 and 3 at 0. When nothing wraps, the second copy is empty.
                var first = Math.Min(data.Length, _buffer.Length - at);
                data[..first].CopyTo(_buffer.AsSpan(at));
                data[first..].CopyTo(_buffer);
                _wpos += data.Length;
            }

            // A running loop compares the positions again under the lock before it ends normally,
            // so it picks these bytes up. A second loop would send the same bytes twice.
            if (_sending)
            {
                return true;
            }

            _sending = true;
        }

        // Started outside the lock because the method runs on this thread until its first
        // unfinished await. The result true means queued, not sent.
        _ = _asyncSend();
        return true;
    }

    private async Task _asyncSend()
    {
        try
        {
            while (true)
            {
                ReadOnlyMemory<byte> next;
                lock (_sendingObj)
                {
                    if (_spos == _wpos)
                    {
                        // Cleared under the same lock as the comparison: otherwise send could
                        // queue bytes in between, see the flag still set and leave them without a
                        // loop.
                        _sending = false;
                        return;
                    }

                    var at = (int)(_spos % _buffer.Length);
                    next = _buffer.AsMemory(at, (int)Math.Min(_wpos - _spos, _buffer.Length - at));
                }

                // Outside the lock: a slow line must not hold up whoever queues the next message.
                var sent = await _socket.SendAsync(next, SocketFlags.None).ConfigureAwait(false);
                lock (_sendingObj)
                {
                    // The socket may take fewer bytes than offered, and the next round goes on
                    // from here. Until this step the bytes count as used, so send cannot overwrite
                    // them.
                    _spos += sent;
                }
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            lock (_sendingObj)
            {
                _sending = false;
            }

            if (_networkInterface.sock() == _socket)
            {
                Dbg.ERROR_MSG(
                    $"PacketSender::_asyncSend(): send data error, disconnect from '{_networkInterface.remote}'! error = '{e.Message}'");
                Event.fireIn(ClientEvents._closeNetwork, _networkInterface);
            }
        }
    }
}
