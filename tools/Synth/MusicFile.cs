using Concentus;
using Concentus.Enums;

namespace Velmora.Synth;

/// <summary>Writes music that goes round, in Opus packets that the game decodes while it plays.</summary>
public static class MusicFile
{
    private const int PacketFrames = 960;

    /// <summary>The end of the piece, packed before its start: a decoder needs so much to find into the sound.</summary>
    private const int LeadIn = 4 * PacketFrames;

    private const int BitRate = 56_000;

    // A library found on one machine would pack other bytes than the next.
    static MusicFile() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public static byte[] Write(Stereo sound)
    {
        var encoder = OpusCodecFactory.CreateEncoder(Recipe.Rate, 2, OpusApplication.OPUS_APPLICATION_AUDIO);
        encoder.Bitrate = BitRate;
        encoder.UseVBR = true;
        encoder.SignalType = OpusSignal.OPUS_SIGNAL_MUSIC;
        var dropped = LeadIn + encoder.Lookahead;
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("Opus"u8);
        writer.Write(sound.Length);
        writer.Write(dropped);
        var samples = new float[PacketFrames * 2];
        var packet = new byte[4000];
        for (var start = 0; start < dropped + sound.Length; start += PacketFrames)
        {
            for (var i = 0; i < PacketFrames; i++)
            {
                var at = (start + i - LeadIn + sound.Length) % sound.Length;
                (samples[2 * i], samples[2 * i + 1]) = (sound.Left[at], sound.Right[at]);
            }
            var size = encoder.Encode(samples, PacketFrames, packet, packet.Length);
            writer.Write((ushort)size);
            writer.Write(packet, 0, size);
        }
        return file.ToArray();
    }
}
