/*
 * Checks the judge of finished sounds and the stream that plays music in a loop. For SoundCheck a
 * good tone is made and then spoilt in one way at a time, and the error must name that fault. For
 * MusicStream a rendered piece is pulled out in small blocks past its end, and the joins are
 * compared sample by sample.
 */
using Velmora.Synth;

namespace Velmora.Engine.Tests.Synth;

public class SoundCheckTests
{
    private const int Rate = Recipe.Rate;

    /// <summary>A tone that fades in and out, as loud as an effect should be.</summary>
    private static Stereo Tone(float seconds = 0.5f, float volume = 0.2f)
    {
        var samples = new float[(int)(seconds * Rate)];
        for (var i = 0; i < samples.Length; i++)
        {
            // The fade over 100 samples at either end starts and stops the tone at zero, so it has
            // no click of its own.
            samples[i] = volume * MathF.Sin(i * 0.1f) * Math.Min(1, Math.Min(i, samples.Length - 1 - i) / 100f);
        }

        // The right side is a copy, so a test can spoil one side and leave the other as it was.
        return new Stereo(samples, [.. samples]);
    }

    [Fact]
    public void A_clean_tone_passes() => SoundCheck.Run(Tone(), new Recipe());

    [Theory]
    [InlineData("lasts")]
    [InlineData("loudness")]
    [InlineData("distorted")]
    [InlineData("off centre")]
    [InlineData("clicks")]
    public void A_bad_sound_is_refused_for_what_is_wrong_with_it(string fault)
    {
        // The name of the case is also the word looked for in the message. Faults not listed here
        // begin with a good tone and are put in below.
        var sound = fault switch
        {
            "lasts" => Tone(seconds: 9),
            "loudness" => Tone(volume: 0.05f),
            _ => Tone(),
        };
        if (fault == "distorted")
        {
            sound.Left[1000] = 1;
        }

        if (fault == "off centre")
        {
            // The faded ends are left alone, so that the shift of the left side doesn't also make
            // the sound start and stop with a jump.
            for (var i = 100; i < sound.Length - 100; i++)
            {
                sound.Left[i] += 0.02f;
            }
        }

        if (fault == "clicks")
        {
            // The sound now breaks off at 0.1 instead of ending at zero.
            sound.Right[^1] = 0.1f;
        }

        Assert.Contains(fault, Assert.Throws<FormatException>(() => SoundCheck.Run(sound, new Recipe())).Message);
    }

    [Fact]
    public void Music_goes_round_without_a_seam_while_it_is_decoded()
    {
        var file = Synthesiser.Render("""
            { "music": { "bpm": 60, "form": "A A A A A A",
              "tracks": { "a": { "play": "strings" }, "b": { "play": "kick" } },
              "sections": { "A": { "chords": "C", "parts": { "a": "-:8 C4+G4:8", "b": "..X..X..X..X..X." } } } } }
            """);
        var length = SoundForm.Read(file).Frames;
        // Six bars of four beats, at one beat a second.
        Assert.Equal(24 * Rate, length);
        var music = new MusicStream("tune", length, () => file);
        // One and a half rounds with two samples a frame, so the second round begins at index 2 *
        // length.
        var heard = new float[2 * (length + (length / 2))];
        for (var at = 0; at < heard.Length; at += 960)
        {
            music.KeepAhead();
            // Decoding runs in the background; each block waits for the 480 frames it is about to
            // take.
            Assert.True(SpinWait.SpinUntil(() => music.Ready >= 480, TimeSpan.FromSeconds(20)));
            music.Add(heard.AsSpan(at, 960), 1 / 32768f, 0);
        }

        // The second round begins as the first did: the strings held over the end are still heard.
        var (first, second) = (heard[..Rate], heard[(2 * length)..(2 * length + Rate)]);
        // The strings rest at the start of the bar and the first kick comes half a second in, so
        // what sounds here can only be the strings held over from the end.
        Assert.True(first.Take(4800).Max(MathF.Abs) > 0.01f);
        Assert.All(first.Zip(second, (a, b) => MathF.Abs(a - b)), difference => Assert.InRange(difference, 0, 0.002f));
        float Step(int frame) => MathF.Abs(heard[2 * frame] - heard[2 * frame - 2]);
        // The jump between frames at the seam may be no larger than the largest in the 4800 frames
        // before it.
        Assert.InRange(Step(length), 0, Enumerable.Range(length - 4800, 4800).Max(Step));

        // Begun in the middle, it sounds as it does there for who has heard it all.
        const int middle = 21 * Rate + 123;
        var late = new MusicStream("tune", length, () => file, middle);
        late.KeepAhead();
        Assert.True(SpinWait.SpinUntil(() => late.Ready >= 4800, TimeSpan.FromSeconds(20)));
        var there = new float[2 * 4800];
        late.Add(there, 1 / 32768f, 0);
        Assert.True(there.Max(MathF.Abs) > 0.01f);
        // Zip stops at the shorter side, so just the 4800 frames from the middle are compared.
        Assert.All(there.Zip(heard[(2 * middle)..], (a, b) => MathF.Abs(a - b)), difference => Assert.InRange(difference, 0, 0.002f));
    }
}
