/*
 * Packs a stereo sound into a WAV file in memory: a header of 44 bytes, then 16-bit samples, left
 * before right.
 */
namespace Velmora.Synth;

public static class Wav
{
    public static byte[] Write(Stereo sound, int rate)
    {
        const int channels = 2;
        var size = sound.Length * channels * 2;
        var file = new MemoryStream(size + 44);
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        // The format wants the bytes after this field: the 44 of the header less the first 8, plus
        // the samples.
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1); // plain samples
        writer.Write((short)channels);
        writer.Write(rate);
        writer.Write(rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        for (var i = 0; i < sound.Length; i++)
        {
            // Samples must lie within -1 to 1, as larger ones do not fit a short; 1 becomes 32767.
            writer.Write((short)MathF.Round(sound.Left[i] * short.MaxValue));
            writer.Write((short)MathF.Round(sound.Right[i] * short.MaxValue));
        }
        return file.ToArray();
    }
}
