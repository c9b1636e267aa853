/*
 * Tests the check that refuses unfit sounds and the rendering of looped music. Tone makes a sound
 * that passes, and each faulty case spoils one property of it, so that the message can be tied to
 * that property.
 */
using Velmora.Pack.Sound;

namespace Velmora.Engine.Tests.Pack;

public class SoundCheckTests
{
    private const int Rate = 8000;

    /// <summary>A tone that fades in and out, as loud as an effect should be.</summary>
    private static Stereo Tone(float seconds = 0.5f, float volume = 0.2f)
    {
        var samples = new float[(int)(seconds * Rate)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = volume * MathF.Sin(i * 0.4f) * Math.Min(1, Math.Min(i, samples.Length - 1 - i) / 100f);
        return new Stereo(samples, [.. samples]);
    }

    [Fact]
    public void A_clean_tone_passes() => SoundCheck.Run(Tone(), new Recipe { Rate = Rate });

    [Theory]
    [InlineData("lasts")]
    [InlineData("loudness")]
    [InlineData("distorted")]
    [InlineData("off centre")]
    [InlineData("clicks")]
    public void A_bad_sound_is_refused_for_what_is_wrong_with_it(string fault)
    {
        var sound = fault switch
        {
            "lasts" => Tone(seconds: 9),
            "loudness" => Tone(volume: 0.05f),
            _ => Tone(),
        };
        if (fault == "distorted")
            sound.Left[1000] = 1;
        // The shift leaves out the faded ends, so that it does not make a click there as well.
        if (fault == "off centre")
            for (var i = 100; i < sound.Length - 100; i++)
                sound.Left[i] += 0.02f;
        // A last sample of 0.1 breaks the sound off instead of letting it end at 0.
        if (fault == "clicks")
            sound.Right[^1] = 0.1f;
        Assert.Contains(fault, Assert.Throws<FormatException>(() => SoundCheck.Run(sound, new Recipe { Rate = Rate })).Message);
    }

    [Fact]
    public void Music_runs_from_its_end_into_its_start()
    {
        var wav = Synthesiser.Render("tune", """
            { "rate": 16000, "music": { "bpm": 60, "form": "A A A A A A",
              "tracks": { "a": { "play": "strings" }, "b": { "play": "kick" } },
              "sections": { "A": { "chords": "C", "parts": { "a": "-:8 C4+G4:8", "b": "..X..X..X..X..X." } } } } }
            """);
        var left = Enumerable.Range(0, (wav.Length - 44) / 4).Select(i => BitConverter.ToInt16(wav, 44 + i * 4) / 32768f).ToArray();
        // Sixteen sixteenths at 60 beats a minute last 4 s, and the form plays the section six
        // times: 24 s. The 44 bytes skipped are the header, and each frame has two 16-bit samples.
        Assert.Equal(24 * 16000, left.Length);
        // The strings held over the end are still heard at the start, without a step between.
        Assert.True(left.Take(1600).Max(MathF.Abs) > 0.01f);
        var steps = left.Zip(left.Skip(1), (a, b) => MathF.Abs(b - a));
        // The jump from the last sample back to the first may be no larger than the largest step
        // inside the tune.
        Assert.True(MathF.Abs(left[0] - left[^1]) <= steps.Max());
    }
}
