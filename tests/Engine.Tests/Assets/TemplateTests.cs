/*
 * Checks how XML templates become scene objects, and how mistakes in them are reported. Each test
 * zips its XML into a pack in memory through AddPack, fetches a template from the stage, runs
 * Check for the list of problems and then Instantiate. The nested behaviours Sample and Needing
 * are what the XML names and fills. xUnit makes a new instance for each test case, so the packs
 * added to one stage don't meet those of another.
 */
using System.IO.Compression;
using System.Numerics;

namespace Velmora.Engine.Tests;

public class TemplateTests
{
    private readonly Stage _stage = new();

    /// <summary>
    /// Runs before the first instance exists, so the tags Sample and Needing are known by the time
    /// a template is read.
    /// </summary>
    static TemplateTests() => BehaviourTypes.AddFrom(typeof(TemplateTests).Assembly);

    [Fact]
    public void Fields_and_references_are_filled_before_the_hooks_run()
    {
        // The placeholder takes the label given by the use element, or "none" where there isn't
        // one: First passes "one", Second passes nothing. The Screen's Sample refers to objects
        // declared further down, so references can be resolved only once the whole tree is made.
        AddPack(
            ("Button", "<object size='10 20'><Sample Label='${label|none}'/><object name='Icon'/></object>"),
            ("Screen", """
                <object name="Screen" anchor="fill" margin="5">
                  <Sample Label="top" speed="1.5" icons="#First/Icon #Second/Icon" next="#Second"/>
                  <use template="Button" name="First" label="one" pos="3 4"/>
                  <use template="Button" name="Second"><Sample Label="more"/></use>
                </object>
                """));
        var screen = _stage.Assets.Template("Screen")!;
        Assert.Empty(screen.Check(_stage));
        var made = screen.Instantiate(_stage.Root);
        var top = made.Get<Sample>()!;
        Assert.Equal("top 1.5", top.AtCreation);
        Assert.Equal([made.Find("First/Icon")!, made.Find("Second/Icon")!], top.Icons);
        // Second also holds a Sample labelled "more", yet the reference leads to the one from the
        // Button template: an element inside use adds a behaviour and does not overwrite the
        // template's.
        Assert.Equal("none", top.Next!.Label);
        Assert.Equal(new Vector2(3, 4), made.Find("First")!.AnchoredPosition);
        Assert.Equal(new Vector2(10, 20), made.Find("First")!.Size);
    }

    [Theory]
    [InlineData("<object><Sampel/></object>", "line 1: no behaviour is named \"Sampel\"")]
    [InlineData("<object>\n<Sample colour='1'/></object>", "line 2: Sample colour=\"1\": there is no such field")]
    [InlineData("<object><Sample speed='fast'/></object>", "Sample speed=\"fast\"")]
    [InlineData("<object><Sample next='#Nobody'/></object>", "Sample next=\"#Nobody\"")]
    [InlineData("<object><Sample picture='ui/nothing'/></object>", "Sample picture=\"ui/nothing\"")]
    [InlineData("<object><use template='Lost'/></object>", "no template is named \"Lost\"")]
    [InlineData("<object sise='1 1'/>", "sise=\"1 1\"")]
    [InlineData("<object><use template='Bad'/></object>", "uses itself")]
    [InlineData("<object><Needing/></object>", "Part is left empty")]
    [InlineData("<object><Needing part='#' undeclared='#'/></object>", "Needing.Undeclared comes from templates")]
    public void Wrong_names_are_reported_with_their_place_and_the_rest_is_made(string xml, string problem)
    {
        AddPack(("Bad", xml));
        var template = _stage.Assets.Template("Bad")!;
        Assert.Contains(template.Check(_stage), p => p.Contains("\"Bad\"") && p.Contains(problem));
        // Problems don't stop the making: even the template that uses itself must come to an end
        // and give an object.
        Assert.NotNull(template.Instantiate(_stage.Root));
    }

    private void AddPack(params (string Name, string Xml)[] templates)
    {
        var file = new MemoryStream();
        // Disposing the archive writes the zip's directory, without which it can't be read, so
        // this must end before the pack is made. leaveOpen keeps the stream usable afterwards, and
        // it is then rewound to the start.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, xml) in templates)
            {
                using var writer = new StreamWriter(zip.CreateEntry($"templates/{name}.xml").Open());
                writer.Write(xml);
            }
        }

        file.Position = 0;
        _stage.Assets.Add(new AssetPack("test", file));
    }

    /// <summary>
    /// Part is marked as filled by templates and Undeclared is not, which gives the last two rows
    /// of the theory their messages.
    /// </summary>
    private sealed class Needing : Behaviour
    {
        [FromTemplate] public SceneObject Part { get; set; } = null!;

        public SceneObject Undeclared { get; set; } = null!;
    }

    private sealed class Sample : Behaviour
    {
#pragma warning disable CS0649 // filled by templates
        private float _speed;
#pragma warning restore CS0649

        public string Label { get; set; } = "";

        public List<SceneObject> Icons { get; set; } = [];

        public Sample? Next { get; set; }

        public Sprite? Picture { get; set; }

        public string? AtCreation { get; private set; }

        /// <summary>
        /// The invariant culture keeps the speed at "1.5" where the machine would write "1,5".
        /// </summary>
        protected override void OnCreated() =>
            AtCreation = string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{Label} {_speed}");
    }
}
