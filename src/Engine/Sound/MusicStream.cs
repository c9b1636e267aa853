using System.Buffers.Binary;
using Concentus;

namespace Velmora.Engine;

/// <summary>
/// Decodes music a second ahead of what is heard, in the background, and round again without a seam: a whole track
/// would fill tens of megabytes. One thread reads while one other decodes.
/// </summary>
/// <remarks>
/// The file: "Opus", the frames of the piece, the frames to drop from the start of what is decoded, then packets of 20 ms
/// with their lengths. The dropped frames are the piece's own end, which brings the decoder into the state in which it goes round.
/// </remarks>
internal sealed class MusicStream(string name, int length, Func<byte[]?> read, int from = 0) : IThreadPoolWorkItem
{
    public const int HeadSize = 12;

    private const int PacketFrames = 960;

    /// <summary>Packets after which a decoder that begins in the middle sounds as if it had heard all.</summary>
    private const int Warmup = 4;

    /// <summary>A power of two, so that places in the ring are cut out by a mask.</summary>
    private const int RingFrames = 1 << 16;

    private readonly short[] _ring = new short[RingFrames * 2];
    private readonly short[] _packet = new short[PacketFrames * 2];
    private IOpusDecoder? _decoder;

    /// <summary>Frames before this one are dropped: after the first round, only those that lead in.</summary>
    private int _from = from;
    private byte[]? _file;
    private int _at;
    private int _frame;
    private long _decoded;
    private long _heard;
    private int _working;

    // The managed decoder is fast enough, and the same everywhere.
    static MusicStream() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    /// <summary>Frames that can be heard at once.</summary>
    public int Ready => (int)(Volatile.Read(ref _decoded) - _heard);

    /// <summary>Adds the next frames to a stereo buffer; the level glides.</summary>
    public void Add(Span<float> buffer, float level, float change)
    {
        var heard = _heard;
        for (var i = 0; i < buffer.Length; i += 2)
        {
            var at = (int)(heard++ & (RingFrames - 1)) * 2;
            buffer[i] += level * _ring[at];
            buffer[i + 1] += level * _ring[at + 1];
            level += change;
        }

        Volatile.Write(ref _heard, heard);
    }

    /// <summary>Has more decoded when half of what was ahead is used up.</summary>
    public void KeepAhead()
    {
        if (Ready < RingFrames / 2 && Interlocked.Exchange(ref _working, 1) == 0)
        {
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        }
    }

    void IThreadPoolWorkItem.Execute()
    {
        try
        {
            _file ??= read() ?? [];
            while (_decoded - Volatile.Read(ref _heard) <= RingFrames - PacketFrames)
            {
                DecodePacket();
            }
        }
        catch (Exception error)
        {
            // What waits for the end of the track goes on: silence lasts as long.
            Log.Exception(error, $"The music \"{name}\" falls silent");
            _file = [];
        }

        Volatile.Write(ref _working, 0);
    }

    private void DecodePacket()
    {
        if (_file!.Length == 0)
        {
            _packet.AsSpan().Clear();
            Keep(_packet);
            return;
        }

        _decoder ??= OpusCodecFactory.CreateDecoder(Mixer.Rate, 2);
        if (_at == 0)
        {
            _decoder.ResetState();
            _frame = -BinaryPrimitives.ReadInt32LittleEndian(_file.AsSpan(8));
            _at = HeadSize;
            while (_frame + ((Warmup + 1) * PacketFrames) <= _from)
            {
                _at += 2 + PacketSize();
                _frame += PacketFrames;
            }
        }

        var size = PacketSize();
        _decoder.Decode(_file.AsSpan(_at + 2, size), _packet, PacketFrames);
        _at += 2 + size;
        var first = Math.Clamp(_from - _frame, 0, PacketFrames);
        var last = Math.Min(PacketFrames, length - _frame);
        Keep(_packet.AsSpan(first * 2, (last - first) * 2));
        _frame += PacketFrames;
        if (_frame >= length)
        {
            (_at, _from) = (0, 0);
        }
    }

    private int PacketSize() => BinaryPrimitives.ReadUInt16LittleEndian(_file.AsSpan(_at));

    private void Keep(ReadOnlySpan<short> samples)
    {
        var at = (int)(_decoded & (RingFrames - 1)) * 2;
        var fits = Math.Min(samples.Length, _ring.Length - at);
        samples[..fits].CopyTo(_ring.AsSpan(at));
        samples[fits..].CopyTo(_ring);
        Volatile.Write(ref _decoded, _decoded + (samples.Length / 2));
    }
}
