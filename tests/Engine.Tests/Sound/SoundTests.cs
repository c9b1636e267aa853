/*
 * Checks sound both unheard and heard. Unheard, the tests move time by Step and look at IsPlaying
 * and the Played list. Heard, they call Listen first, which waits until the clips are decoded, and
 * then Mix, which fills the shared buffer whose samples show the volume. The clips are steady
 * levels written by Wave and zipped by Pack, so a sample divided by the clip's level gives the
 * gain.
 */
using System.IO.Compression;
using System.Text;
using Velmora.Synth;

namespace Velmora.Engine.Tests.Sound;

public sealed class SoundTests : IDisposable
{
    private readonly Stage _stage = new();
    /// <summary>
    /// Left and right samples in turn: 480 frames, or ten milliseconds at 48,000 a second.
    /// </summary>
    private readonly float[] _buffer = new float[960];

    public SoundTests()
    {
        // One second long, at 8192 / 32768 = 0.25 of full level, the number the expected sums are
        // built from.
        var tone = Wave(48_000, 1, 48_000, 8192);
        // The same tone has three names because many plays of one clip come out below their sum,
        // while different clips add up exactly until the level gets too high.
        _stage.Assets.Add(Pack(("tone", tone), ("tone2", tone), ("tone3", tone), ("tick", Wave(24_000, 2, 240, 8192)), ("broken", [1, 2, 3])));
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Unheard_sounds_last_as_long_as_heard_ones_and_are_noted()
    {
        var source = _stage.Sound.NewSource();
        source.Clip = _stage.Sound.Clip("tone");
        Assert.Equal(1f, source.Clip!.Length);
        source.Volume = 0.5f;
        source.Play();
        _stage.Sound.PlayOnce("tick", 1.5f);
        // The tone lasts 60 steps: after 50 it is still playing, after 61 it is over.
        Step(50);
        Assert.True(source.IsPlaying);
        Step(11);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        Step(200);
        Assert.True(source.IsPlaying);
        // The last number is the step at which the sound began: the looped one was started after
        // 50 + 11 = 61 steps.
        Assert.Equal(
            [new PlayedSound("tone", 0.5f, false, 0), new PlayedSound("tick", 1.5f, false, 0), new PlayedSound("tone", 0.5f, true, 61)],
            _stage.Sound.Played);
    }

    [Fact]
    public void Pausing_holds_a_track_where_it_is()
    {
        var source = _stage.Sound.NewSource();
        source.Clip = _stage.Sound.Clip("tone");
        source.Play();
        // Half of the 60 steps are used up here. Neither the 100 steps of the source's own pause
        // nor the 100 of the general one count, so 30 + 29 = 59 is still playing and two more end
        // it.
        Step(30);
        source.Pause();
        Step(100);
        Assert.False(source.IsPlaying);
        source.Play();
        _stage.Sound.Paused = true;
        Step(100);
        _stage.Sound.Paused = false;
        Step(29);
        Assert.True(source.IsPlaying);
        Step(2);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void An_advert_is_heard_while_the_game_is_halted()
    {
        Listen("tone", "tone2");
        _stage.Sound.PlayOnce("tone");
        _stage.Sound.Paused = true;
        // The first buffer after a change of volume still carries the fade, so silence is expected
        // only in the second.
        Mix();
        Assert.Equal(0, Mix().Max());
        // A source made with soundsOn is heard through the general pause. Once that ends, the held
        // tone joins it again: 0.25 + 0.25 = 0.5.
        _stage.Sound.NewSource(soundsOn: true).PlayOnce(_stage.Sound.Clip("tone2"));
        Assert.Equal(0.25f, Mix().Last(), 3);
        _stage.Sound.Paused = false;
        Assert.Equal(0.5f, Mix().Last(), 2);
    }

    [Fact]
    public void Sounds_add_up_and_never_pass_full_level()
    {
        Listen("tone", "tone2", "tone3", "tick");
        _stage.Sound.PlayOnce("tone");
        Assert.Equal(0.25f, Mix().Last(), 3);
        // Played at volume 2, the second tone adds 0.5 to the 0.25 of the first.
        _stage.Sound.PlayOnce("tone2", 2);
        Assert.Equal(0.75f, Mix().Last(), 3);
        _stage.Sound.PlayOnce("tick");
        // This one alone would add 4 x 0.25 = 1 to the 0.75 already there, far over full level.
        _stage.Sound.PlayOnce("tone3", 4);
        Assert.InRange(Mix().Max(), 0.8f, 1f);
        // After the first moment everything is turned down together.
        Assert.InRange(_buffer.AsSpan(200).ToArray().Max(), 0.8f, 0.9f);

        _stage.Sound.Volume = 0;
        // Lets the fade to silence pass before the level is measured.
        Mix();
        Assert.Equal(0, Mix().Max());
    }

    [Fact]
    public void Switched_off_effects_are_silent()
    {
        Listen("tone");
        _stage.Sound.EffectsVolume = 0;
        _stage.Sound.PlayOnce("tone");
        Mix();
        Assert.Equal(0, Mix().Max());
    }

    [Fact]
    public void Stopping_effects_leaves_the_track_and_other_sources()
    {
        Listen("tone", "tone2", "tone3");
        var (first, second) = (_stage.Sound.NewSource(), _stage.Sound.NewSource());
        first.Clip = _stage.Sound.Clip("tone");
        first.Play();
        first.PlayOnce(_stage.Sound.Clip("tone2"));
        second.PlayOnce(_stage.Sound.Clip("tone3"));
        Assert.Equal(0.75f, Mix().Last(), 3);
        // Takes away only the tone2 effect of this source: its track and the effect of the second
        // source remain, 0.25 each.
        first.StopEffects();
        Mix();
        Assert.Equal(0.5f, Mix().Last(), 3);
    }

    [Fact]
    public void One_track_fades_into_the_next()
    {
        Listen("tone");
        var source = _stage.Sound.NewSource();
        source.Loop = true;
        source.Clip = _stage.Sound.Clip("tone");
        source.Play();
        Mix();
        // The fade lasts ten buffers, so the nine measured below lie inside it. A gap or a
        // doubling would show at once, as both sides play the same steady level.
        source.CrossTo(source.Clip, 0.1f);
        for (var i = 0; i < 9; i++)
        {
            // Ten milliseconds each: together both stay as loud as one.
            Assert.Equal(0.25f, Mix().Last(), 2);
        }

        source.Volume = 0.5f;
        Mix();
        Assert.Equal(0.125f, Mix().Last(), 3);

        // A pause is no cut either.
        source.Pause(0.1f);
        // After a tenth of the fade about nine tenths of 0.125 are left, near 0.11.
        Assert.InRange(Mix().Last(), 0.1f, 0.12f);
        for (var i = 0; i < 10; i++)
        {
            Mix();
        }

        Assert.Equal(0, Mix().Last());
        source.Play(0.1f);
        // The fade in starts from nothing: a tenth of 0.125 is about 0.0125.
        Assert.InRange(Mix().Last(), 0.005f, 0.02f);
    }

    [Fact]
    public void Many_coins_at_once_sound_like_many_not_like_one_loud_one()
    {
        Listen("tone");
        for (var i = 0; i < 9; i++)
        {
            _stage.Sound.PlayOnce("tone", 0.4f);
        }

        // Nine equal ones would add up to 0.9.
        Assert.InRange(Mix().Last(), 0.3f, 0.5f);
    }

    [Fact]
    public void Music_steps_back_under_loud_effects_only()
    {
        // Music on the left only: the right tells what the effects add.
        var tune = Enumerable.Range(0, 48_000).Select(i => 0.25f * MathF.Sin(i * 0.1f)).ToArray();
        using var stage = new Stage();
        // The effects differ in level and length: tap is 3277 / 32768 = 0.1 for 50 milliseconds,
        // blast 13107 / 32768 = 0.4 for a whole second.
        stage.Assets.Add(Pack(("tune", MusicFile.Write(new Stereo(tune, new float[48_000]))), ("tap", Wave(48_000, 1, 2400, 3277)), ("blast", Wave(48_000, 1, 48_000, 13_107))));
        stage.Sound.IsHeard = true;
        // Gives the peak of the music alone over five buffers. The effects are mono and reach both
        // sides equally, so left minus right cancels them and leaves the tune.
        float Music()
        {
            var loudest = 0f;
            for (var i = 0; i < 5; i++)
            {
                stage.Sound.Mixer.Mix(_buffer);
                loudest = Math.Max(loudest, Enumerable.Range(0, _buffer.Length / 2).Max(at => _buffer[2 * at] - _buffer[(2 * at) + 1]));
            }

            return loudest;
        }

        Load(stage, "tap", "blast");
        var clip = stage.Sound.Clip("tune")!;
        var music = clip.Load()!;
        stage.Sound.Mixer.Start(clip, music, this, 1, loop: true);
        // Music is decoded in the background, while mixing here runs as fast as it can. The test
        // mixes 65 buffers of 480 frames, 31,200 in all, so with 40,000 ready it can't run dry.
        Assert.True(SpinWait.SpinUntil(() => music.Ready > 40_000, TimeSpan.FromSeconds(20)));
        Assert.InRange(Music(), 0.23f, 0.27f);

        stage.Sound.PlayOnce("tap");
        Assert.InRange(Music(), 0.22f, 0.27f);
        stage.Sound.PlayOnce("blast");
        // Half a second for the music to come down. The blast, one second long, is still sounding
        // when the level is measured.
        for (var i = 0; i < 10; i++)
        {
            Music();
        }

        Assert.InRange(Music(), 0.05f, 0.15f);
    }

    [Fact]
    public void Mixing_makes_no_garbage()
    {
        Listen("tone", "tick");
        var source = _stage.Sound.NewSource();
        source.Loop = true;
        source.Clip = _stage.Sound.Clip("tone");
        source.Play();
        // The first buffer may still allocate what is needed only once, so counting begins after
        // it. The track loops, which keeps it playing through the hundred buffers.
        Mix();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            _stage.Sound.Mixer.Mix(_buffer);
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Theory]
    [InlineData("none")]
    [InlineData("broken")]
    public void What_cannot_be_played_is_silent(string name)
    {
        // Both a missing name and three bytes that are no sound file give null, and playing such a
        // name neither throws nor is noted.
        Assert.Null(_stage.Sound.Clip(name));
        _stage.Sound.PlayOnce(name);
        Assert.Empty(_stage.Sound.Played);
    }

    internal static AssetPack Pack(params (string Name, byte[] Content)[] sounds)
    {
        var file = new MemoryStream();
        // The zip's directory is written only when the archive is disposed, so the bytes are taken
        // after this block. leaveOpen keeps the stream usable for that.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, content) in sounds)
            {
                // Declared inside the loop so that it closes before the next entry is made: an
                // archive being created allows one open entry at a time.
                using var entry = zip.CreateEntry($"sounds/{name}", CompressionLevel.NoCompression).Open();
                entry.Write(content);
            }
        }

        return new AssetPack("sounds", new MemoryStream(file.ToArray()));
    }

    /// <summary>A steady level, which shows every change of volume.</summary>
    internal static byte[] Wave(int rate, short channels, int frames, short level)
    {
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file, Encoding.ASCII);
        // Two bytes for each 16-bit sample.
        var bytes = frames * channels * 2;
        // Written as bytes, because BinaryWriter puts a length before a string, which would spoil
        // the header.
        writer.Write("RIFF"u8);
        // The RIFF size leaves out its own eight bytes: 4 for WAVE, 24 for the format chunk and 8
        // for the data chunk's header make 36.
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write(channels);
        writer.Write(rate);
        writer.Write(rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        for (var i = 0; i < frames * channels; i++)
        {
            writer.Write(level);
        }

        return file.ToArray();
    }

    /// <summary>
    /// Call it before playing anything that is to be measured, with the name of every clip the test
    /// will play.
    /// </summary>
    private void Listen(params string[] names)
    {
        _stage.Sound.IsHeard = true;
        Load(_stage, names);
    }

    private static void Load(Stage stage, params string[] names)
    {
        foreach (var name in names)
        {
            var clip = stage.Sound.Clip(name)!;
            clip.Load();
            // Load returns before the samples are there. A clip played too early would make the
            // measured levels depend on timing.
            Assert.True(SpinWait.SpinUntil(() => clip.Samples is not null, TimeSpan.FromSeconds(20)));
        }
    }

    /// <summary>
    /// Hands back the same array each time, so a result must be read before the next call
    /// overwrites it.
    /// </summary>
    private float[] Mix()
    {
        _stage.Sound.Mixer.Mix(_buffer);
        return _buffer;
    }

    private void Step(int count)
    {
        for (var i = 0; i < count; i++)
        {
            _stage.Step();
        }
    }
}
