/*
 * Runs the whole Packer over small content trees and opens what it wrote. Write puts source files
 * under the content folder, Packer.Run turns them into bundles, a builtin pack and web pictures
 * and returns the faults found and the outputs built, and Read and ReadJson take entries out of
 * the results. Both folders lie in one temporary folder per test, so a second Run within a test
 * sees the output of the first.
 */
using System.IO.Compression;
using System.Text.Json.Nodes;
using SkiaSharp;
using Velmora.Pack;

namespace Velmora.Engine.Tests.Pack;

public sealed class PackerTests : IDisposable
{
    /// <summary>
    /// The red area covers x 20 to 60 and y 10 to 40 of a 100 by 60 canvas; the numbers expected
    /// below are derived from this.
    /// </summary>
    private const string Square = """<svg xmlns="http://www.w3.org/2000/svg" width="100" height="60"><rect x="20" y="10" width="40" height="30" fill="#f00"/></svg>""";

    private readonly string _folder = Directory.CreateTempSubdirectory("pack").FullName;

    private string Content => Path.Combine(_folder, "content");

    private string Output => Path.Combine(_folder, "out");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The small edition has its own folder and an "sd" at the end of its name, and its pictures
    /// are drawn at half size.
    /// </summary>
    [Theory]
    [InlineData("hd/shop", 1f)]
    [InlineData("sd/shopsd", 0.5f)]
    public void An_atlas_holds_each_picture_where_its_entry_says(string file, float scale)
    {
        Write("bundles/shop/art/icons/square.svg", Square);
        Write("bundles/shop/art/panel.svg", Square);
        Write("bundles/shop/art/panel.slice", "22 12 41 21");
        Assert.Empty(Packer.Run(Content, Output).Faults);

        using var bundle = ZipFile.OpenRead(Path.Combine(Output, "bundles", file));
        var atlas = ReadJson(bundle, "atlas/atlas.json");
        // At scale 1 the entry reads 19, 9, 42, 32 and at half scale 9, 4, 22, 17, while width and
        // height stay 100 and 60 in both editions.
        var square = atlas["sprites"]!["icons/square"]!;
        // One clear pixel stays around what is drawn.
        Assert.Equal([20 * scale - 1, 10 * scale - 1, 40 * scale + 2, 30 * scale + 2, 100, 60],
            new[] { "ox", "oy", "w", "h", "width", "height" }.Select(k => (float)square[k]!));
        using var page = SKBitmap.Decode(Read(bundle, "atlas/" + atlas["pages"]![(int)square["page"]!]));
        var (x, y) = ((int)square["x"]!, (int)square["y"]!);
        // The clear border is one pixel, so the first red pixel is at x + 1 and the last at x + w
        // - 2: with w 42, red runs from x + 1 to x + 40.
        Assert.Equal(SKColors.Red, page.GetPixel(x + 1, y + 1));
        Assert.Equal(SKColors.Red, page.GetPixel(x + (int)square["w"]! - 2, y + (int)square["h"]! - 2));
        Assert.Equal(0, page.GetPixel(x, y).Alpha);

        // A stretching picture keeps its empty space, for its borders are counted from the edges.
        var panel = atlas["sprites"]!["panel"]!;
        Assert.Equal([0, 0, 100 * scale, 60 * scale], new[] { "ox", "oy", "w", "h" }.Select(k => (float)panel[k]!));
        // The borders stay in units of the source picture, even where the picture itself is
        // halved.
        Assert.Equal([22, 12, 41, 21], panel["slice"]!.AsArray().Select(n => (float)n!));

        // What it hides reaches to the edges of the square.
        Assert.Equal([20, 10, 40, 20], panel["core"]!.AsArray().Select(n => (float)n!));
    }

    [Fact]
    public void A_picture_may_bring_its_neighbour_and_be_made_of_parts()
    {
        Write("bundles/shop/art/stage.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="90" height="10"><rect width="30" height="10" fill="#f00"/><rect class="middle" x="30" width="30" height="10"/><rect class="beside" x="60" width="30" height="10"/></svg>""");
        Write("bundles/shop/art/box.xml", """<picture width="40" height="40" world="0"><paint name="box" is="#00FF00"/><part name="cube" w="10"><rect width="{w}" height="{w}" fill="box"/></part><cube at="10 10" w="20"/></picture>""");
        // The box picture names world 0 and is made of parts, so the tree gets a world file and a
        // parts file as well.
        Write("art/worlds/w0.xml", "<world/>");
        Write("art/parts/none.xml", "<parts/>");
        Assert.Empty(Packer.Run(Content, Output).Faults);

        using var bundle = ZipFile.OpenRead(Path.Combine(Output, "bundles", "hd/shop"));
        var sprites = ReadJson(bundle, "atlas/atlas.json")["sprites"]!;
        (float Left, float Width) Drawn(string name) => ((float)sprites[name]!["ox"]!, (float)sprites[name]!["w"]!);
        // The stage itself is drawn from 0 to 60 and gains one clear pixel on the right only, for
        // on the left the canvas ends. With its neighbour it fills all 90. The cube covers 10 to
        // 30, which with its border gives 9 and 22.
        Assert.Equal([(0, 61), (0, 90), (9, 22)], new[] { "stage", "stage_beside", "box" }.Select(Drawn));
    }

    [Fact]
    public void A_picture_for_the_web_is_laid_out_of_the_games_drawings()
    {
        Write("builtin/art/square.svg", Square);
        // The square is 100 wide, so a width of 200 doubles it, centred on 100 50: its canvas
        // starts at 0 -10 and its red area covers x 40 to 120 and y 10 to 70. Hence (80, 30) is
        // red and (20, 30) clear.
        Write("web/a/b.xml", """<picture width="200" height="100"><draw art="square" at="100 50" width="200"/></picture>""");
        Assert.Empty(Packer.Run(Content, Output).Faults);
        using var picture = SKBitmap.Decode(Path.Combine(Output, "web", "a", "b.png"));
        Assert.Equal((200, 100, SKColors.Red, (byte)0), (picture.Width, picture.Height, picture.GetPixel(80, 30), picture.GetPixel(20, 30).Alpha));

        // One for each drawing of a kind, numbered as the game asks for it.
        Write("builtin/art/statues/3_7.svg", Square);
        // Each star in the pattern becomes a numbered value: 3_7 gives {1} = 3 and {2} = 7, so the
        // name works out as set3/8.
        Write("web/a/c.xml", """<picture each="statues/*_*" name="set{1}/{2+1}" width="100" height="50"><draw art="statues/{1}_{2}" at="50 25" width="100"/></picture>""");
        Assert.Empty(Packer.Run(Content, Output).Faults);
        using var statue = SKBitmap.Decode(Path.Combine(Output, "web", "a", "set3", "8.png"));
        Assert.Equal(SKColors.Red, statue.GetPixel(40, 15));

        // Replacing the first picture by one that asks for a missing drawing must give one fault
        // that names the drawing, with nothing more from the other picture.
        Write("web/a/b.xml", """<picture width="200" height="100"><draw art="circle" at="100 50" width="200"/></picture>""");
        Assert.Contains("circle", Assert.Single(Packer.Run(Content, Output).Faults).Message, StringComparison.Ordinal);
    }

    /// <summary>An island that the client does not know would lock out whoever reaches it.</summary>
    [Fact]
    public void The_client_knows_all_islands_that_have_a_folder()
    {
        Write("builtin/tables/BundleNamesSO.json", """{"HDbundlesList": [{"bundleName": "ui", "priority": 1, "isStatic": true}], "SDbundlesList": []}""");
        foreach (var file in new[] { "parts/none", "worlds/w0", "worlds/w1" })
        {
            Write($"art/{file}.xml", "<parts/>");
        }

        // The folders are written out of order, and 9 and 10 are both there because sorting by
        // text would put w0l10 before w0l9. The numbers have to be compared as numbers.
        foreach (var island in new[] { "w1l0", "w0l10", "w0l9" })
        {
            Write($"bundles/{island}/location.xml", "<location/>");
        }

        Packer.Run(Content, Output);
        using var pack = ZipFile.OpenRead(Path.Combine(Output, "builtin.pack"));
        var lists = ReadJson(pack, "tables/BundleNamesSO.json");
        // The entry already in the table keeps its place at the front, and the islands follow. The
        // second list starts empty and gets the same islands with "sd" added.
        Assert.Equal(["ui", "w0l9", "w0l10", "w1l0"], lists["HDbundlesList"]!.AsArray().Select(bundle => (string)bundle!["bundleName"]!));
        Assert.Equal(["w0l9sd", "w0l10sd", "w1l0sd"], lists["SDbundlesList"]!.AsArray().Select(bundle => (string)bundle!["bundleName"]!));
    }

    [Fact]
    public void A_puppet_comes_apart_into_placed_pictures()
    {
        Write("bundles/zoo/puppets/hen.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" width="100" height="100">
              <g id="body" fill="#00f"><rect x="10" y="50" width="60" height="40"/></g>
              <g id="head" fill="#f00"><rect x="50" y="20" width="20" height="20"/></g>
            </svg>
            """);
        Write("bundles/zoo/puppets/hen.json", """{ "parts": { "head": { "parent": "body" } }, "poses": {} }""");
        Assert.Empty(Packer.Run(Content, Output).Faults);

        using var bundle = ZipFile.OpenRead(Path.Combine(Output, "bundles", "hd", "zoo"));
        var hen = ReadJson(bundle, "puppets/hen.json");
        // Parts are listed in the order of the drawing, back to front, although the JSON beside it
        // mentions only the head.
        Assert.Equal(["body", "head"], hen["parts"]!.AsObject().Select(p => p.Key));
        var head = hen["parts"]!["head"]!;
        Assert.Equal("body", (string)head["parent"]!);
        // The head covers 50 to 70 across and 20 to 40 down; one clear pixel on each side makes it
        // 49, 19, 22, 22. The atlas entry must have the same width.
        Assert.Equal([49, 19, 22, 22], new[] { "x", "y", "width", "height" }.Select(k => (float)head[k]!));
        Assert.Equal(22, (int)ReadJson(bundle, "atlas/atlas.json")["sprites"]!["puppets/hen/head"]!["w"]!);
    }

    [Fact]
    public void A_line_becomes_a_letter_and_a_small_capital()
    {
        // Letters are given as centre lines that the stem and bar widths thicken: "I" runs along x
        // 90 with a stem of 180 and so covers 0 to 180. The "L" is unreadable at first, so that
        // its fault can be checked before the font is built.
        const string Alphabet = """
            { "em": 1000, "height": 700, "smallHeight": 560, "stem": 180, "bar": 150, "outerCorner": 40, "innerCorner": 14, "gap": 100,
              "swing": 0, "lean": 0, "wideBelow": "", "wideAbove": "", "letters": { "I": "M90 0 V700", "T": "M0 75 H430 M215 0 V700", "L": "=%" } }
            """;
        Write("bundles/print/fonts/Own.json", Alphabet);
        Assert.Contains("letter L", Assert.Single(Packer.Run(Content, Output).Faults).Message);

        Write("bundles/print/fonts/Own.json", Alphabet.Replace("=%", "M90 0 V700 M90 625 H365"));
        Assert.Empty(Packer.Run(Content, Output).Faults);
        using var bundle = ZipFile.OpenRead(Path.Combine(Output, "bundles", "hd", "print"));
        using var data = SKData.CreateCopy(Read(bundle, "fonts/Own.ttf"));
        using var face = SKTypeface.FromData(data);
        // At size 1000 with an em of 1000 one font unit is one pixel, and without hinting the
        // outlines are not moved to the pixel grid, so lengths compare directly with the alphabet.
        using var font = new SKFont(face, 1000) { Hinting = SKFontHinting.None };
        Assert.Equal("Own", face.FamilyName);
        Assert.Equal(180, Extent("I").Width, 2f);
        Assert.Equal(700, Extent("I").Height, 2f);
        // A small letter has the shape of its capital at smallHeight, 560 instead of 700.
        Assert.Equal(560, Extent("i").Height, 2f);
        // None of these characters is among the three letters of the alphabet, yet the font must
        // have a glyph for each.
        Assert.All("éЖ€", letter => Assert.True(font.ContainsGlyph(letter)));

        // Neighbours are hollow where they meet: "LT" stand closer than "II", but apart.
        Assert.Equal(100, Room("II"), 2f);
        Assert.InRange(Room("LT"), -60, 0);

        SKRect Extent(string letter)
        {
            using var outline = font.GetTextPath(letter);
            return outline.TightBounds;
        }

        // Measures the space between the ink of two letters: the advance of the first plus kerning
        // places the second, then the bearing of the second is added and the right edge of the
        // first taken off. Kerning comes in font units and is first converted to size 1000.
        float Room(string pair)
        {
            var kerning = face.GetKerningPairAdjustments(font.GetGlyphs(pair))[0] * 1000f / face.UnitsPerEm;
            return font.MeasureText(pair[..1]) + kerning + Extent(pair[1..]).Left - Extent(pair[..1]).Right;
        }
    }

    [Fact]
    public void Only_what_changed_is_packed_again()
    {
        Write("builtin/art/a.svg", Square);
        Write("bundles/one/art/a.svg", Square);
        Write("bundles/two/art/a.svg", Square);
        // The builtin pack is one output and each of the two bundles gives a large and a small
        // one: 1 + 2 * 2 = 5.
        Assert.Equal(5, Packer.Run(Content, Output).Built.Count);
        Assert.Empty(Packer.Run(Content, Output).Built);

        var before = Versions();
        Write("bundles/two/art/a.svg", Square.Replace("#f00", "#0f0"));
        Assert.Equal(["bundles/hd/two", "bundles/sd/twosd"], Packer.Run(Content, Output).Built);
        var after = Versions();
        // The version must change with the content and stay put without it; a bundle that was not
        // packed again keeps its number.
        Assert.Equal(before["one"], after["one"]);
        Assert.NotEqual(before["two"], after["two"]);

        // Removing a source folder must also remove its packed file and its entry in the list,
        // which a run that only looks at changed sources would miss.
        Directory.Delete(Path.Combine(Content, "bundles/one"), recursive: true);
        Packer.Run(Content, Output);
        Assert.False(File.Exists(Path.Combine(Output, "bundles/hd/one")));
        Assert.Equal(["two"], Versions().Keys);
    }

    /// <summary>
    /// Each case gives a file, its faulty text and a piece of the message expected. In the last one
    /// the notes add up to 5 + 4 = 9, the number the message must report.
    /// </summary>
    [Theory]
    [InlineData("art/x.svg", "<svg><g></svg>", "g")]
    [InlineData("art/x.svg", """<svg width="9" height="9"><rect width="9" height="9" fill="url(#gold)"/></svg>""", "gold")]
    [InlineData("art/x.svg", """<svg width="9" height="9"><text>Hi</text></svg>""", "text")]
    [InlineData("art/x.svg", """<svg width="9" height="9"><g id="empty"/></svg>""", "")]
    [InlineData("puppets/x.json", """{ "parts": { "tail": {} } }""", "tail")]
    [InlineData("templates/x.xml", "<a><b></a>", "b")]
    [InlineData("tables/x.json", "{ 1 }", "")]
    [InlineData("sounds/x.json", """{ "layers": [{ "play": "bell", "lenght": 1 }] }""", "lenght")]
    [InlineData("sounds/x.json", """{ "layers": [{ "play": "kazoo" }] }""", "kazoo")]
    [InlineData("sounds/x.json", """{ "layers": [{ "play": "bell", "notes": "H4" }] }""", "H4")]
    [InlineData("sounds/x.json", """{ "layers": [{ "play": "bell", "notes": "-" }] }""", "silent")]
    [InlineData("sounds/x.json", """{ "music": { "tracks": { "a": { "play": "bell" } }, "sections": { "A": { "chords": "C Am", "parts": { "a": "C4:5 E4:4" } } } } }""", "9 sixteenths")]
    public void A_faulty_file_is_named_and_the_rest_is_checked_too(string file, string text, string said)
    {
        if (file.StartsWith("puppets", StringComparison.Ordinal))
        {
            // A puppet's JSON needs its drawing beside it. This one has only a "head", so the
            // "tail" in the JSON matches nothing.
            Write("bundles/b/puppets/x.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><g id="head"><rect width="9" height="9"/></g></svg>""");
        }

        Write("bundles/b/" + file, text.Replace("<svg ", """<svg xmlns="http://www.w3.org/2000/svg" """));
        // A second broken file in a later bundle shows that the first fault does not stop the run;
        // the faults must come in this order, one for each file.
        Write("bundles/c/tables/broken.json", "{");
        var faults = Packer.Run(Content, Output).Faults;
        Assert.Equal([Path.Combine(Content, "bundles", "b", file.Replace('/', Path.DirectorySeparatorChar)), Path.Combine(Content, "bundles", "c", "tables", "broken.json")],
            faults.Select(f => f.File));
        Assert.Contains(said, faults[0].Message);
    }

    private void Write(string file, string text)
    {
        var path = Path.Combine(Content, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>
    /// Maps each bundle to its version in the written list. ToDictionary throws on a repeated name,
    /// so this also requires a single entry for each bundle.
    /// </summary>
    private Dictionary<string, int> Versions() => JsonNode.Parse(File.ReadAllText(Path.Combine(Output, "bundles", "bundles.json")))!["bundles"]!.AsArray()
        .ToDictionary(b => (string)b!["name"]!, b => (int)b!["version"]!);

    private static byte[] Read(ZipArchive bundle, string entry)
    {
        using var stream = bundle.GetEntry(entry)!.Open();
        var copy = new MemoryStream();
        stream.CopyTo(copy);
        return copy.ToArray();
    }

    private static JsonNode ReadJson(ZipArchive bundle, string entry) => JsonNode.Parse(Read(bundle, entry))!;
}
