/*
 * Moves bytes from a socket to a MessageReader through a fixed ring. startRecv launches a loop
 * that receives into the free part and advances _wpos; process feeds the bytes between _rpos and
 * _wpos to the reader and advances _rpos. Both positions only grow and are taken modulo the buffer
 * length for indexing, so their difference is the number of unread bytes. Each position is written
 * by one side only, which is why volatile access does without a lock.
 */
using System.Net.Sockets;

namespace Velmora.Game.Net;

/// <summary>A ring of received bytes, filled in the background and emptied by the processing step.</summary>
public sealed class PacketReceiver
{
    private const int MostRetries = 1000;

    private readonly NetworkInterface _networkInterface;
    private readonly Socket _socket;
    private readonly byte[] _buffer;
    private readonly MessageReader messageReader;
    private long _wpos;
    private long _rpos;

    public PacketReceiver(NetworkInterface networkInterface, Socket socket, int size)
    {
        _networkInterface = networkInterface;
        _socket = socket;
        _buffer = new byte[size];
        messageReader = new MessageReader(networkInterface);
    }

    ~PacketReceiver() => Dbg.DEBUG_MSG("PacketReceiver::~PacketReceiver(), destroyed!");

    /// <summary>Bytes that have ever come.</summary>
    public long total => Volatile.Read(ref _wpos);

    public void stop() => messageReader.stop();

    /// <summary>
    /// Call it once for each receiver: a second loop would write to the same bytes and the same
    /// _wpos. Nobody awaits the task, so the loop reports socket errors itself through Lost.
    /// </summary>
    public void startRecv() => _ = _asyncReceive();

    public void process()
    {
        var w = Volatile.Read(ref _wpos);
        while (_rpos < w)
        {
            var at = (int)(_rpos % _buffer.Length);
            // Stops at the end of the buffer, so wrapped data takes two rounds: with 8 bytes,
            // _rpos 6 and w 11, the reader gets 2 bytes at 6, then 3 at 0.
            var size = (int)Math.Min(w - _rpos, _buffer.Length - at);
            messageReader.process(_buffer, at, size);
            // Comes after the reader is done, because this step frees the bytes for the loop to
            // overwrite.
            Volatile.Write(ref _rpos, _rpos + size);
        }
    }

    private async Task _asyncReceive()
    {
        try
        {
            while (true)
            {
                var room = await _free().ConfigureAwait(false);
                // Tested before receiving, since a read into no room could also return 0 and pass
                // for a disconnect.
                if (room.Length == 0)
                {
                    Lost("PacketReceiver::_asyncReceive(): no space!", Dbg.ERROR_MSG);
                    return;
                }

                var received = await _socket.ReceiveAsync(room, SocketFlags.None).ConfigureAwait(false);
                if (received == 0)
                {
                    Lost(
                        $"PacketReceiver::_asyncReceive(): receive 0 bytes, disconnect from '{_networkInterface.remote}'!",
                        Dbg.WARNING_MSG);
                    return;
                }

                Volatile.Write(ref _wpos, _wpos + received);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            Lost(
                $"PacketReceiver::_asyncReceive(): receive error, disconnect from '{_networkInterface.remote}'! error = '{e.Message}'",
                Dbg.ERROR_MSG);
        }
    }

    /// <summary>The free bytes in one piece; none when the client has not read for too long.</summary>
    private async ValueTask<Memory<byte>> _free()
    {
        // This makes 1001 attempts with 5 ms waits, so a stalled client has roughly five seconds
        // before the connection is given up.
        for (var retries = 0; retries <= MostRetries; retries++)
        {
            var at = (int)(_wpos % _buffer.Length);
            // With 8 bytes, _wpos 14 and _rpos 9, 3 bytes are free but only 2 lie before the end,
            // so the room is 2.
            var room = (int)Math.Min(_buffer.Length - (_wpos - Volatile.Read(ref _rpos)), _buffer.Length - at);
            if (room > 0)
            {
                return _buffer.AsMemory(at, room);
            }

            if (retries == 1)
            {
                Dbg.WARNING_MSG("PacketReceiver::_asyncReceive(): waiting for space, Please adjust 'RECV_BUFFER_MAX'!");
            }

            await Task.Delay(5).ConfigureAwait(false);
        }

        return default;
    }

    /// <summary>Says nothing about a socket that the client itself has closed.</summary>
    private void Lost(string text, Action<string> log)
    {
        if (_networkInterface.sock() == _socket)
        {
            log(text);
            Event.fireIn(ClientEvents._closeNetwork, _networkInterface);
        }
    }
}
