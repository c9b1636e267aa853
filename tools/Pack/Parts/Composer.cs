/*
 * Expands a drawing, written in XML, into one SVG element. Compose walks it through Children and
 * Expand, which decides for each element whether it is there, where it stands and what it is: a
 * repeat, an island, a part from the book or a plain shape. The first three lead back into Expand
 * until Shape is reached. A Frame carries what holds at the current spot, and changed copies are
 * handed down, so nothing has to be put back afterwards. Values go through Fill, which picks the
 * text for the level and works out formulas.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Velmora.Pack.Parts;

/// <summary>Draws one picture: replaces parts by what they are made of until only SVG is left. content/art/README.md tells the language.</summary>
public sealed partial class Composer
{
    public static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    /// <summary>
    /// How deep parts may nest before Given takes them for endless; a part that contains itself
    /// would otherwise never end.
    /// </summary>
    private const int DeepestPart = 40;

    private static readonly HashSet<string> Shapes = ["g", "path", "rect", "circle", "ellipse", "line", "polygon", "polyline", "use", "clipPath", "defs"];

    // Where and whether a thing stands is said the same way for parts and shapes.
    private static readonly HashSet<string> Placing = ["at", "scale", "turn", "from", "to", "if", "line", "tint", "open"];

    private readonly PartBook _book;
    private readonly Paints _paints;
    private readonly Dictionary<string, string> _common;

    /// <param name="common">What every part can ask for, such as the level.</param>
    public Composer(PartBook book, params IEnumerable<(string Name, string Value)> common)
    {
        _book = book;
        _paints = new Paints(book.Paints);
        _common = common.ToDictionary(c => c.Name, c => c.Value);
        Level = _common.TryGetValue("level", out var level) ? int.Parse(level, CultureInfo.InvariantCulture) : 1;
    }

    private int Level { get; }

    /// <summary>Draws shapes that are open="ground" and open="way" in their plain marks, and leaves out what only lies "over" them.</summary>
    public bool ShowsOpenGround { get; init; }

    public const string GroundMark = "#FF00FF";
    public const string WayMark = "#00FF00";

    /// <summary>
    /// The line is named only when the document was loaded with line info; otherwise the message
    /// stands alone.
    /// </summary>
    public static ContentException Fault(string file, XElement element, string message) =>
        new(file, element is IXmlLineInfo line && line.HasLineInfo() ? $"line {line.LineNumber}: {message}" : message);

    /// <summary>The children of an element, drawn with 0,0 at a place of the picture.</summary>
    public XElement Compose(XElement drawing, string file, float width, float height, float x = 0, float y = 0)
    {
        // ToList draws everything now, so that all calls of Paints.Resolve have been made before
        // Gradients is read below.
        var content = Children(drawing, new Frame(file, _common, 1, "ink", "", 0)).ToList();
        return new XElement(Svg + "svg", new XAttribute("width", width), new XAttribute("height", height), new XAttribute("viewBox", $"0 0 {width} {height}"),
            new XElement(Svg + "defs", _paints.Gradients),
            new XElement(Svg + "g", new XAttribute("transform", $"translate({x} {y})"), content));
    }

    /// <param name="Scale">How much what is drawn now is enlarged, for outlines must not grow with it.</param>
    /// <param name="Line">The paint of outlines.</param>
    /// <param name="Tint">What is mixed into every paint.</param>
    private sealed record Frame(string File, IReadOnlyDictionary<string, string> Names, double Scale, string Line, string Tint, int Depth);

    private IEnumerable<XElement> Children(XElement parent, Frame frame) => parent.Elements().SelectMany(e => Expand(e, frame));

    private IEnumerable<XElement> Expand(XElement element, Frame frame)
    {
        try
        {
            if (!IsThere(element, frame) || (ShowsOpenGround && Value(element, "open", frame) is "over"))
            {
                return [];
            }

            var name = element.Name.LocalName;
            // A repeat is handled before Place, so it has no place or scale of its own; its
            // children say where they stand, for instance by the counter.
            if (name == "repeat")
            {
                return Repeat(element, frame);
            }

            var (transform, scale) = Place(element, frame);
            // The element's own values are read with the frame outside it; only what lies within
            // gets the new one. Scales multiply: 2 within 3 is drawn 6 times as large, which Ink
            // needs to know.
            var inside = frame with { Scale = frame.Scale * scale, Line = Value(element, "line", frame) ?? frame.Line, Tint = Value(element, "tint", frame) ?? frame.Tint };
            if (name == "island")
            {
                return Wrap(transform, Island(element, frame).SelectMany(e => Expand(e, inside)));
            }

            // The part's contents get its own file, for faults, and only the names that Given
            // makes: a part does not see its caller's names unless they are handed over. As parts
            // are looked up before shapes, a part named like a shape takes its place.
            if (_book.Find(name) is { } part)
            {
                return Wrap(transform, Children(part.Part, inside with { File = part.File, Names = Given(element, part.Part, frame), Depth = frame.Depth + 1 }));
            }

            if (!Shapes.Contains(name))
            {
                throw new FormatException($"there is no part <{name}>");
            }

            return [Shape(element, transform, inside)];
        }
        catch (FormatException e)
        {
            throw Fault(frame.File, element, $"<{element.Name.LocalName}>: {e.Message}");
        }
    }

    private static IEnumerable<XElement> Wrap(string? transform, IEnumerable<XElement> content) =>
        transform is null ? content : [new XElement(Svg + "g", new XAttribute("transform", transform), content)];

    /// <summary>
    /// Both ends count: from 2 to 4 is there at levels 2, 3 and 4. A missing "if" lets the element
    /// stand; only "0" and an empty text remove it.
    /// </summary>
    private bool IsThere(XElement element, Frame frame) =>
        Level >= Number(element, "from", 1, frame) && Level <= Number(element, "to", 99, frame) && Value(element, "if", frame) is not ("0" or "");

    /// <summary>
    /// The counter runs from 0 in a copy of the names, so it is unknown outside, and an inner
    /// repeat hides an outer one of the same name. 2.5 times gives three rounds, with 0, 1 and 2.
    /// </summary>
    private List<XElement> Repeat(XElement element, Frame frame)
    {
        var made = new List<XElement>();
        var count = Number(element, "times", 0, frame);
        for (var i = 0; i < count; i++)
        {
            made.AddRange(Children(element, frame with { Names = new Dictionary<string, string>(frame.Names) { [Value(element, "as", frame) ?? "i"] = i.ToString(CultureInfo.InvariantCulture) } }));
        }

        return made;
    }

    private IEnumerable<XElement> Island(XElement element, Frame frame) => IslandShape.Draw(
        Curve.Points(Value(element, "shape", frame) ?? throw new FormatException("needs a shape")),
        Value(element, "rock", frame) ?? "spikes", Number(element, "depth", 330, frame), (int)Number(element, "seed", 1, frame),
        Value(element, "top", frame) ?? "ground", Value(element, "under", frame) ?? "rock", isOpen: Value(element, "open", frame) is not "no");

    /// <summary>What a part's own names mean in this place: as told here, else as the part says.</summary>
    private Dictionary<string, string> Given(XElement call, XElement part, Frame frame)
    {
        if (frame.Depth > DeepestPart)
        {
            throw new FormatException("is made of itself");
        }

        var names = new Dictionary<string, string>(_common);
        // Values told by the caller are filled with the caller's names, defaults with those
        // gathered so far. So a default for h may refer to a w that stands before it in the part,
        // and sees the w told in this call.
        foreach (var parameter in part.Attributes().Where(a => a.Name.LocalName != "name"))
        {
            names[parameter.Name.LocalName] = call.Attribute(parameter.Name) is { } told ? Fill(told.Value, frame.Names) : Fill(parameter.Value, names);
        }

        // A misspelt attribute would otherwise be ignored without a word. Those in Placing are
        // read elsewhere and need no parameter.
        foreach (var told in call.Attributes())
        {
            if (!Placing.Contains(told.Name.LocalName) && part.Attribute(told.Name) is null)
            {
                throw new FormatException($"has no \"{told.Name.LocalName}\"; it knows {string.Join(", ", part.Attributes().Skip(1).Select(a => a.Name.LocalName))}");
            }
        }

        return names;
    }

    private (string? Transform, double Scale) Place(XElement element, Frame frame)
    {
        var scale = Value(element, "scale", frame);
        var parts = scale?.Split(' ').Select(s => double.Parse(s, CultureInfo.InvariantCulture)).ToArray();
        // SVG applies the last one first: a thing is scaled, then turned about its own 0,0, then
        // moved, so "at" is not scaled with it.
        var transform = string.Join(' ', new[]
        {
            Value(element, "at", frame) is { } at ? $"translate({at})" : null,
            Value(element, "turn", frame) is { } turn ? $"rotate({turn})" : null,
            scale is not null ? $"scale({scale})" : null,
        }.Where(t => t is not null));
        // One number stands for uneven scales, the root of their product: "2 8" gives 4, "3" gives
        // 3 and the mirroring "-1 1" gives 1.
        return (transform.Length > 0 ? transform : null, parts is null ? 1 : Math.Sqrt(Math.Abs(parts[0] * parts[^1])));
    }

    private XElement Shape(XElement element, string? transform, Frame frame)
    {
        var shape = new XElement(Svg + element.Name.LocalName);
        if (transform is not null)
        {
            shape.SetAttributeValue("transform", transform);
        }

        foreach (var attribute in element.Attributes().Where(a => !Placing.Contains(a.Name.LocalName)))
        {
            var value = Fill(attribute.Value, frame.Names);
            switch (attribute.Name.LocalName)
            {
                case "fill" or "stroke":
                    shape.SetAttributeValue(attribute.Name, _paints.Resolve(value, frame.Tint));
                    break;
                case "ink":
                    Ink(shape, element, double.Parse(value, CultureInfo.InvariantCulture), frame);
                    break;
                case "blob":
                    shape.SetAttributeValue("d", Curve.Through(Curve.Points(value), closed: true));
                    break;
                case "curve":
                    shape.SetAttributeValue("d", Curve.Through(Curve.Points(value), closed: false));
                    break;
                default:
                    shape.SetAttributeValue(attribute.Name, value);
                    break;
            }
        }
        shape.Add(Children(element, frame));
        // Comes last, so that the mark replaces the paint set above, and opacity goes so that the
        // mark keeps its exact colour. A way without a fill is marked by its stroke, all else by
        // its fill.
        if (ShowsOpenGround && Value(element, "open", frame) is { } open and not "no")
        {
            shape.SetAttributeValue("opacity", null);
            shape.SetAttributeValue(open == "way" && element.Attribute("fill") is null ? "stroke" : "fill", open == "way" ? WayMark : GroundMark);
        }
        return shape;
    }

    /// <summary>Small things have thinner outlines than large ones, but not as much thinner as they are smaller.</summary>
    private void Ink(XElement shape, XElement source, double width, Frame frame)
    {
        // At scale 0.25 a width of 6 is written as 12 and seen as 3, where plain shrinking would
        // give 1.5; at scale 4 it is seen as 12 instead of 24.
        shape.SetAttributeValue("stroke-width", Formula.Write(width / Math.Sqrt(frame.Scale)));
        shape.SetAttributeValue("stroke-linejoin", "round");
        shape.SetAttributeValue("stroke-linecap", "round");
        // Looks at the source, not at the shape so far, so that the order of the attributes does
        // not matter.
        if (source.Attribute("stroke") is null)
        {
            shape.SetAttributeValue("stroke", _paints.Resolve(frame.Line, frame.Tint));
        }

        // A group is left alone, as its children would inherit the "none".
        if (source.Attribute("fill") is null && source.Name.LocalName != "g")
        {
            shape.SetAttributeValue("fill", "none");
        }
    }

    private double Number(XElement element, string name, double otherwise, Frame frame) =>
        Value(element, name, frame) is { } value ? double.Parse(value, CultureInfo.InvariantCulture) : otherwise;

    private string? Value(XElement element, string name, Frame frame) => (string?)element.Attribute(name) is { } text ? Fill(text, frame.Names) : null;

    /// <summary>{...} is a formula; "a|b|c" is a at level 1, b at level 2 and c from then on.</summary>
    private string Fill(string text, IReadOnlyDictionary<string, string> names)
    {
        // The level is chosen first, so formulas of other levels are not worked out. With two
        // choices, level 5 takes the second.
        if (text.Contains('|'))
        {
            var levels = BetweenFormulas().Split(text);
            text = levels[Math.Clamp(Level, 1, levels.Length) - 1];
        }
        if (!text.Contains('{'))
        {
            return text;
        }

        var filled = new StringBuilder();
        for (var at = 0; at < text.Length;)
        {
            var open = text.IndexOf('{', at);
            if (open < 0)
            {
                filled.Append(text, at, text.Length - at);
                break;
            }
            var close = text.IndexOf('}', open);
            if (close < 0)
            {
                throw new FormatException($"\"{text}\" lacks a \"}}\"");
            }

            filled.Append(text, at, open - at);
            var value = Formula.Evaluate(text.AsSpan(open + 1, close - open - 1), names);
            // Numbers are all written by Formula.Write; a result that is text is kept as it is.
            filled.Append(double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? Formula.Write(number) : value);
            at = close + 1;
        }
        return filled.ToString();
    }

    /// <summary>
    /// A bar followed by "}" with no "{" between lies within a formula and splits nothing:
    /// "{a|b}|3" gives "{a|b}" and "3".
    /// </summary>
    [GeneratedRegex(@"\|(?![^{]*\})")]
    private static partial Regex BetweenFormulas();
}
