/*
 * Reads the animation clips and character definitions from the repository's content folder and
 * checks that the engine takes them without complaint. Clips go straight into AnimatorModel, which
 * hands each problem to a callback. Characters are first zipped in memory by Pack, then loaded
 * through a stage's assets while the log is listened to. Root finds the folder by climbing up from
 * the test binaries.
 */
using System.IO.Compression;
using System.Text.Json.Nodes;
using System.Xml.Linq;

namespace Velmora.Engine.Tests;

/// <summary>The game's own clips and characters hold what the screens ask them for.</summary>
public class MotionContentTests
{
    private static readonly string Content = Path.Combine(Root(), "content", "builtin");

    [Fact]
    public void All_shared_clips_are_sound()
    {
        var problems = new List<string>();
        foreach (var file in Directory.GetFiles(Path.Combine(Content, "clips"), "*.xml"))
        {
            // The file's name goes in front of each problem, so that one failure at the end lists
            // the faults of all clips.
            var model = AnimatorModel.Read(XElement.Load(file), null, problem => problems.Add($"{Path.GetFileName(file)}: {problem}"));
            Assert.NotNull(model.First);
        }

        Assert.Empty(problems);
    }

    [Theory]
    [InlineData("professor", "appearance appearance2 disappearance disappearance2 idle reward_getting reward_idle statues_idle thumbs_up talk Start Idle")]
    [InlineData("tomvale", "Idle Middle Full exhaustion action appearance disappearance")]
    [InlineData("quorvin", "Idle Middle Full exhaustion action appearance disappearance")]
    [InlineData("belric", "Idle Middle Full exhaustion action appearance disappearance")]
    [InlineData("dravik", "Idle Middle Full exhaustion action appeared disappeared")]
    [InlineData("pterodactyl", "idle fly happy")]
    public void Characters_know_their_animations(string name, string animations)
    {
        var problems = new List<string>();
        void Listen(LogType type, string message, string stack)
        {
            // The log is shared by everything that runs in the process, so messages that do not
            // name this character in quotes are left out.
            if (message.Contains($"\"{name}\"", StringComparison.Ordinal))
            {
                problems.Add(message);
            }
        }

        using var stage = new Stage();
        stage.Assets.Add(Pack(name));
        Log.Written += Listen;
        var model = PuppetModel.Load(name, stage.Assets)!;
        Log.Written -= Listen;
        Assert.Empty(problems);
        // An animation has to be there and also last longer than 0, so an empty one fails under
        // its own name.
        Assert.All(animations.Split(' '), a => Assert.True(model.Animations.TryGetValue(a, out var found) && found.Length > 0, a));
    }

    /// <summary>The character as the packer would write it, but for its pictures.</summary>
    private static AssetPack Pack(string name)
    {
        var parts = JsonNode.Parse(File.ReadAllText(Path.Combine(Content, "puppets", name + ".joints.json")))!.AsObject();
        foreach (var (_, part) in parts)
        {
            // The joints say nothing of where a part lies in the picture. Any numbers will do
            // here, as no picture is packed or drawn.
            foreach (var place in new[] { "x", "y", "width", "height" })
            {
                part![place] = 1;
            }
        }

        var puppet = JsonNode.Parse(File.ReadAllText(Path.Combine(Content, "puppets", name + ".json")))!.AsObject();
        puppet["width"] = 100;
        puppet["height"] = 100;
        puppet["parts"] = parts;
        var file = new MemoryStream();
        // The archive writes its directory only when it is disposed, so this block must end before
        // the pack reads the stream. leaveOpen keeps the stream usable after that.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            Write(zip, $"puppets/{name}.json", puppet.ToJsonString());
            Write(zip, "tables/motions/common.json", File.ReadAllText(Path.Combine(Content, "tables", "motions", "common.json")));
        }

        return new AssetPack("test", file);
    }

    private static void Write(ZipArchive zip, string name, string text)
    {
        // The entry must be closed before the next one is made, since an archive being created
        // allows one open entry at a time.
        using var writer = new StreamWriter(zip.CreateEntry(name).Open());
        writer.Write(text);
    }

    private static string Root()
    {
        var at = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(at, "Velmora.slnx")))
        {
            // GetDirectoryName gives null above the root of the drive, which ends the climb with a
            // clear error and not an endless loop.
            at = Path.GetDirectoryName(at) ?? throw new DirectoryNotFoundException("The repository is not above the tests.");
        }

        return at;
    }
}
