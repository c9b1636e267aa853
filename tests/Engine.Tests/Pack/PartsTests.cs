/*
 * Tests how a drawing is composed from a book of parts and paints. Draw and Drawing wrap a
 * snippet, compose it at fixed settings (level 2, w 40, kind round) and return the resulting
 * elements, whose attributes the tests compare. Every expected value depends on these settings.
 */
using System.Xml.Linq;
using Velmora.Pack;
using Velmora.Pack.Parts;

namespace Velmora.Engine.Tests.Pack;

public class PartsTests
{
    /// <summary>
    /// A list of choices takes the one for the level, so at level 2 "10|20|30" gives 20. With w 40,
    /// -(w-10)/4 is -7.5; a true comparison counts as 1, and cos takes degrees.
    /// </summary>
    [Theory]
    [InlineData("1+2*3", "7")]
    [InlineData("-(w-10)/4", "-7.5")]
    [InlineData("(10|20|30)+1", "21")]
    [InlineData("10|20|30", "20")]
    [InlineData("5", "5")]
    [InlineData("if(kind=round, w, 0)", "40")]
    [InlineData("if(3>w, red, blue)", "blue")]
    [InlineData("7%2=1", "1")]
    [InlineData("max(w, 50)", "50")]
    [InlineData("cos(60)*w", "20")]
    public void Formulas_count_and_choose(string formula, string result) => Assert.Equal(result, Draw($$"""<path d="{{{formula}}}"/>""").Attribute("d")!.Value);

    [Theory]
    [InlineData("""<towr/>""", "there is no part <towr>")]
    [InlineData("""<box wide="3"/>""", "has no \"wide\"")]
    [InlineData("""<path d="{hight}"/>""", "nothing here is called \"hight\"")]
    [InlineData("""<path fill="gren"/>""", "there is no paint \"gren\"")]
    [InlineData("""<path d="{w+}"/>""", "lacks a value")]
    [InlineData("""<endless/>""", "is made of itself")]
    public void A_mistake_is_told_with_its_line(string drawing, string message)
    {
        var fault = Assert.Throws<ContentException>(() => Draw(drawing));
        Assert.Contains(message, fault.Message, StringComparison.Ordinal);
        Assert.StartsWith("line ", fault.Message, StringComparison.Ordinal);
    }

    [Fact]
    public void A_part_is_drawn_as_told_for_its_level()
    {
        var box = Draw("""<box at="5 6" scale="4" w="1|2|3" from="2"/>""");
        Assert.Equal("translate(5 6) scale(4)", box.Attribute("transform")!.Value);
        // The level picks 2 from w="1|2|3" in place of the part's own 9, and the fill not given
        // falls back to stone.
        var path = Assert.Single(box.Elements());
        Assert.Equal(("2", "#112233"), (path.Attribute("d")!.Value, path.Attribute("fill")!.Value));
        // The outline grows by half as much as the part.
        Assert.Equal("4", path.Attribute("stroke-width")!.Value);
        // At level 2 the first box has passed its last level and the second's condition is false,
        // so both vanish without a trace.
        Assert.Empty(Drawing("""<box to="1"/><box if="{w=1}"/>""").Elements());
    }

    private static XElement Draw(string drawing) => Drawing(drawing).Elements().First();

    /// <summary>
    /// SetLineInfo is needed on the drawing, as the faults take their line numbers from it.
    /// </summary>
    private static XElement Drawing(string drawing)
    {
        var parts = new PartBook().With(XElement.Parse("""
            <parts>
              <paint name="ink" is="#000000"/><paint name="stone" is="#112233"/>
              <part name="box" w="9" fill="stone"><path d="{w}" fill="{fill}" ink="8"/></part>
              <part name="endless"><endless/></part>
            </parts>
            """, LoadOptions.SetLineInfo), "parts.xml");
        var composer = new Composer(parts, ("level", "2"), ("w", "40"), ("kind", "round"));
        return composer.Compose(XElement.Parse($"<drawing>{drawing}</drawing>", LoadOptions.SetLineInfo), "drawing.xml", 10, 10).Elements().Last();
    }
}
