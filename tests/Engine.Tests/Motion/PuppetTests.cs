/*
 * Drives a Puppet on a Stage whose in-memory pack holds one figure and a table of shared motions.
 * The constructor prepares a new puppet for each test; the test then plays animations, steps whole
 * frames and reads back angles, points and events. The expected numbers hold only while one stage
 * step lasts 1/60 of a second.
 */
using System.IO.Compression;
using System.Numerics;

namespace Velmora.Engine.Tests;

public class PuppetTests
{
    /// <summary>
    /// Positions here count down from the top, but points read back count up from the bottom: the
    /// arm's pivot at y 150 of 400 is expected at 250, the body's at 0.
    /// </summary>
    private const string Figure = """
        {
          "width": 200, "height": 400, "loose": { "hat": 1 }, "shares": { "arm": 0.5 },
          "parts": {
            "arm": { "x": 120, "y": 150, "width": 20, "height": 100, "pivot": [130, 150], "parent": "body" },
            "body": { "x": 50, "y": 100, "width": 100, "height": 300, "pivot": [100, 400], "parent": null },
            "hat": { "x": 80, "y": 0, "width": 40, "height": 100, "pivot": [100, 100], "parent": "body" }
          },
          "animations": {
            "lean": { "body.turn": "0 0; 0.1 30 Linear" },
            "turn": { "arm.turn": "0 90", "length": 0.5 },
            "jump": { "root.move": "0 0 0; 0.5 0 100 Linear", "events": { "0.25": "up" } }
          }
        }
        """;

    /// <summary>
    /// "jump" is repeated with length 9 so that the figure's own 0.5 has something to win over, and
    /// "tail" is a part that the figure lacks.
    /// </summary>
    private const string Common = """
        { "idle": { "loop": true, "arm.turn": "0 0; 1 180 Linear", "tail.turn": "0 5" }, "jump": { "length": 9 }, "Idle": "idle", "Jump": "jump" }
        """;

    private readonly Stage _stage = new();
    private readonly Puppet _puppet;

    public PuppetTests()
    {
        var file = new MemoryStream();
        // The archive writes its directory when disposed, so this block must end before the pack
        // reads the stream; leaveOpen keeps the stream usable afterwards.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            Write(zip, "puppets/figure.json", Figure);
            Write(zip, "tables/motions/common.json", Common);
        }

        _stage.Assets.Add(new AssetPack("test", file));
        _puppet = new SceneObject(_stage, "figure").Add<Puppet>();
        _puppet.Alive = false;
        // With the figure's own size and a zero pivot, points come back unscaled in figure units.
        _puppet.Object.Size = new Vector2(200, 400);
        _puppet.Object.Pivot = Vector2.Zero;
        _puppet.Character = "figure";
    }

    [Fact]
    public void Own_animations_take_the_place_of_shared_ones_under_all_their_names()
    {
        Assert.Equal(0.5f, _puppet.Duration("jump"));
        Assert.Equal(0.5f, _puppet.Duration("Jump"));
        Assert.Equal(1, _puppet.Duration("Idle"));
        Assert.Equal(0, _puppet.Duration("none"));
    }

    [Fact]
    public void Plays_once_tells_its_events_and_goes_on()
    {
        var told = new List<string>();
        _puppet.Happened += told.Add;
        _puppet.Ended += told.Add;
        _puppet.Play("jump");
        _puppet.Then("idle");
        // Twenty frames are 0.33 s: past the event at 0.25 s, with the body about 67 of 100 up.
        // Twelve more pass the end at 0.5 s.
        Step(20);
        Assert.Equal(["up"], told);
        Assert.InRange(_puppet.PointOf("body").Y, 50, 80);
        Step(12);
        Assert.Equal(["up", "jump"], told);
        Assert.Equal("idle", _puppet.Animation);
        Step(200);
        Assert.True(_puppet.IsPlaying);
        Assert.Equal(0, _puppet.PointOf("body").Y, 0.01);
    }

    [Fact]
    public void Blends_from_one_pose_to_the_next_and_turns_about_the_joint()
    {
        _puppet.Play("idle");
        Step(1);
        Assert.Equal(new Vector2(130, 250), _puppet.PointOf("arm"));
        _puppet.Play("turn", blend: 0.2f);
        // Seven frames are just over half of the 0.2 s blend, so the arm must be within 4.5
        // degrees of 45.
        Step(7);
        Assert.Equal(0.5f, _puppet.TurnOf("arm") / 90, 0.05f);
        Step(10);
        Assert.Equal(90, _puppet.TurnOf("arm"), 0.01);
        Assert.Equal(new Vector2(130, 250), _puppet.PointOf("arm"));
    }

    [Fact]
    public void Loose_parts_swing_after_a_turn_and_come_to_rest()
    {
        _puppet.Play("lean");
        // The body reaches 30 degrees after 6 frames, so at 8 a hat fixed stiffly to it would
        // already read 30.
        Step(8);
        Assert.True(MathF.Abs(_puppet.TurnOf("hat") - 30) > 2);
        Step(300);
        Assert.Equal(30, _puppet.TurnOf("hat"), 0.05);
    }

    [Fact]
    public void Moving_makes_no_garbage()
    {
        _puppet.Alive = true;
        _puppet.Play("idle");
        // First-time allocations must fall before the count is taken.
        Step(20);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 300; i++)
        {
            _puppet.RunLateUpdate();
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private static void Write(ZipArchive zip, string name, string text)
    {
        using var writer = new StreamWriter(zip.CreateEntry(name).Open());
        writer.Write(text);
    }

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _stage.Step();
        }
    }
}
