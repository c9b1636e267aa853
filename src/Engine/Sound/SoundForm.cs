/*
 * Tells from the first bytes of a sound file how to play it, so that its length is known before
 * its samples are loaded. Read tries music first, then walks the chunks of a WAV file until it
 * reaches the samples. Whatever fits neither ends in an InvalidDataException, which
 * SoundPlayer.Clip logs.
 */
using System.Buffers.Binary;

namespace Velmora.Engine;

/// <summary>What the head of a sound file says: a WAV file of 16-bit samples, or music in Opus packets.</summary>
internal readonly record struct SoundForm(int Channels, int Rate, int Start, int Frames, bool IsMusic)
{
    /// <summary>Enough of a file to find its samples in.</summary>
    public const int HeadSize = 4096;

    /// <exception cref="InvalidDataException">This is no sound that can be played.</exception>
    public static SoundForm Read(ReadOnlySpan<byte> head)
    {
        if (head.Length >= MusicStream.HeadSize && head.StartsWith("Opus"u8) && BinaryPrimitives.ReadInt32LittleEndian(head[4..]) is > 0 and var frames)
        {
            return new SoundForm(2, Mixer.Rate, MusicStream.HeadSize, frames, IsMusic: true);
        }

        if (head.Length < 12 || !head.StartsWith("RIFF"u8) || !head[8..12].SequenceEqual("WAVE"u8))
        {
            throw new InvalidDataException("it is neither a WAV file nor music");
        }

        int channels = 0, rate = 0;
        for (var at = 12; at + 8 <= head.Length;)
        {
            var name = head.Slice(at, 4);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(head[(at + 4)..]);
            at += 8;
            // Samples count only after a format chunk has set the channels; without one, the size
            // could not be turned into frames.
            if (name.SequenceEqual("data"u8) && channels > 0)
            {
                // Two bytes a sample: 176400 bytes in stereo are 44100 frames.
                return new SoundForm(channels, rate, at, (int)Math.Min(size, int.MaxValue) / 2 / channels, IsMusic: false);
            }

            if (name.SequenceEqual("fmt "u8) && size >= 16 && at + 16 <= head.Length)
            {
                channels = BinaryPrimitives.ReadUInt16LittleEndian(head[(at + 2)..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(head[(at + 4)..]);
                if (channels is not (1 or 2) || rate is < 1000 or > 192_000 || BinaryPrimitives.ReadUInt16LittleEndian(head[(at + 14)..]) != 16)
                {
                    throw new InvalidDataException("only 16-bit sounds of one or two channels can be played");
                }
            }

            // Chunks are padded to even sizes, so one of 5 bytes takes 6. The sum is a long, and a
            // huge size just ends the loop.
            at = (int)Math.Min(head.Length, at + size + (size & 1));
        }

        throw new InvalidDataException("it holds no samples");
    }
}
