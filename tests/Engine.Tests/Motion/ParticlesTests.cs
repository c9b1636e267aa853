/*
 * Checks the particle emitter and the pool of effects built on it: how many particles live at a
 * time, when they land on a target, what space they fly in, and when a finished effect is used
 * again. Make builds an emitter and switches it on once it is set up, and Step moves the stage on
 * by sixtieths of a second. The counts expected follow from those frames and the rates and lives
 * that are set.
 */
using System.IO.Compression;
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine.Tests;

public class ParticlesTests
{
    private readonly Stage _stage = new() { ScreenSize = new Vector2(200, 200) };
    private readonly Sprite _dot;

    public ParticlesTests()
    {
        using var page = SKSurface.Create(new SKImageInfo(4, 4));
        // White, so that a particle's own colour comes out unchanged when it is drawn over the
        // dot.
        page.Canvas.Clear(SKColors.White);
        _dot = new Sprite("dot", new AtlasPage(page.Snapshot()), SKRect.Create(4, 4), Vector2.Zero, new Vector2(4), 1, null);
    }

    [Fact]
    public void Throws_its_burst_and_rate_and_is_over_when_the_last_is_gone()
    {
        var particles = Make(p =>
        {
            p.Burst = 5;
            p.Rate = 10;
            p.Duration = 1;
            p.Life = new Vector2(0.5f);
        });
        Assert.Equal(5, particles.LiveCount);
        Step(29);
        // After 29 frames, or 0.48 seconds, the burst of 5 is still alive and a rate of 10 has
        // added four or five.
        Assert.InRange(particles.LiveCount, 8, 10);
        Step(40);
        // At 69 frames, or 1.15 seconds, nothing new is thrown, but the last particles live until
        // about 1.5. At 94 frames they are gone too.
        Assert.True(particles.IsPlaying);
        Step(25);
        Assert.False(particles.IsPlaying);
        particles.Play();
        Assert.Equal(5, particles.LiveCount);
    }

    [Fact]
    public void All_that_a_target_draws_land_there_once()
    {
        var landed = 0;
        var target = new SceneObject(_stage, "Target") { LocalPosition = new Vector2(80, 60) };
        var particles = Make(p =>
        {
            p.Burst = 20;
            p.Speed = new Vector2(3000, 4000);
            p.Life = new Vector2(0.5f);
            p.Target = target;
            p.Landed = () => landed++;
        });
        // A life of 0.5 seconds is thirty frames, so at 28 none may have landed and at 33 all
        // twenty must have, once each.
        Step(28);
        Assert.Equal(0, landed);

        // Thrown more than a thousand units away, all are close by now.
        Assert.InRange(particles.Overflow, 0, 600);
        Step(5);
        Assert.Equal(20, landed);
        Assert.Equal(0, particles.LiveCount);
    }

    [Fact]
    public void Flying_makes_no_garbage()
    {
        var particles = Make(p =>
        {
            p.Burst = 100;
            p.Rate = 60;
            p.Loop = true;
            p.Gravity = -100;
            p.Sway = 10;
        });
        // Lets the emitter reach its full number first, so that any room it has to make for
        // particles is made before the measuring starts.
        Step(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            // Updates the emitter alone, as a step of the whole stage could allocate memory for
            // other reasons.
            particles.RunUpdate();
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        // Shows that particles were really flying while memory was counted.
        Assert.True(particles.LiveCount > 50);
    }

    [Theory]
    [InlineData(false, 150)]
    [InlineData(true, 100)]
    public void What_flies_follows_the_emitter_only_in_its_own_space(bool world, int shownAt)
    {
        var canvas = new SceneObject(_stage, "canvas");
        canvas.Add<Canvas>().ReferenceSize = new Vector2(200, 200);
        var emitter = new SceneObject(_stage, "emitter", canvas);
        var particles = emitter.Add<Particles>();
        particles.World = world;
        particles.Sprites = [_dot];
        particles.Speed = default;
        particles.Size = new Vector2(10);
        particles.Colors = [SKColors.Red];
        particles.Emit(1);
        // The particle was thrown from the middle, at 100, before the emitter moves by 50. In the
        // emitter's own space it goes along to 150, and in the world's it stays at 100.
        emitter.AnchoredPosition = new Vector2(50, 0);

        using var picture = new SKBitmap(200, 200);
        using var drawn = new SKCanvas(picture);
        drawn.Clear(SKColors.Black);
        _stage.Renderer.Draw(drawn);
        Assert.Equal(SKColors.Red, picture.GetPixel(shownAt, 100));
        // 250 - shownAt is the other of the two places, which has to be empty.
        Assert.Equal(SKColors.Black, picture.GetPixel(250 - shownAt, 100));
    }

    [Fact]
    public void Effects_come_back_and_are_used_again()
    {
        _stage.Assets.Add(Pack("""<object name="puff"><Particles burst="1" duration="0.1" life="0.2"/></object>"""));
        var effects = _stage.System<Effects>();
        var first = effects.Play("puff", _stage.Root, new Vector2(3, 4), seconds: 0.5f)!;
        var second = effects.Play("puff", _stage.Root)!;
        Assert.NotSame(first, second);
        Assert.Equal(new Vector2(3, 4), first.LocalPosition);
        // "puff" is over after at most 0.1 + 0.2 seconds, or eighteen frames, so the second has
        // gone by now. The first is held for the 0.5 seconds asked for, which is thirty frames.
        Step(20);
        Assert.True(first.IsActive);
        Assert.False(second.IsActive);
        Step(15);
        Assert.Equal(0, effects.Count);
        // Both are waiting, and the one that came back last is handed out first.
        Assert.Same(first, effects.Play("puff", _stage.Root));
        first.Destroy();
        // A destroyed effect must not be handed out again, nor be counted below.
        Assert.Same(second, effects.Play("puff", _stage.Root));
        Step(1);
        Assert.Equal(1, effects.Count);
        Assert.Null(effects.Play("none", _stage.Root));
    }

    private static AssetPack Pack(string template)
    {
        var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            using var entry = new StreamWriter(zip.CreateEntry("templates/puff.xml").Open());
            entry.Write(template);
        }

        return new AssetPack("test", file);
    }

    private Particles Make(Action<Particles> set)
    {
        var owner = new SceneObject(_stage, "emitter");
        // Switched off while it is being set up, because the burst is thrown as soon as the object
        // becomes active and would otherwise use the default values.
        owner.SetActive(false);
        var particles = owner.Add<Particles>();
        particles.Sprites = [_dot];
        set(particles);
        owner.SetActive(true);
        return particles;
    }

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _stage.Step();
        }
    }
}
