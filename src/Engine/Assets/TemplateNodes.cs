/*
 * Turns an expanded element tree into plain records and puts their place attributes onto scene
 * objects. ObjectNode.Read goes down the tree and sorts each child element into a behaviour or a
 * child object. Values stay texts in the records; SetPlace parses those of the place through
 * TemplateValue. Line numbers come from the annotations that TemplateExpander leaves on its
 * elements.
 */
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Velmora.Engine;

/// <summary>The line of its file that an expanded element came from.</summary>
internal sealed record TemplateLine(int Number)
{
    /// <summary>
    /// The number is 0 for an element parsed without LoadOptions.SetLineInfo.
    /// </summary>
    public TemplateLine(XElement source)
        : this(((IXmlLineInfo)source).LineNumber)
    {
    }
}

/// <summary>A behaviour of a template: its class and the texts of its fields.</summary>
internal sealed record BehaviourNode(string Type, (string Name, string Value)[] Fields, XElement? Inner, int Line);

/// <summary>An object of a template.</summary>
internal sealed record ObjectNode(string Name, (string Name, string Value)[] Place, BehaviourNode[] Behaviours, ObjectNode[] Children, int Line)
{
    /// <summary>
    /// Corners as fractions of an area, with y = 1 at the top. Equal corners make a point;
    /// "topfill" runs from (0, 1) to (1, 1), the whole width along the upper edge.
    /// </summary>
    private static readonly Dictionary<string, (Vector2 Min, Vector2 Max)> NamedAnchors = new()
    {
        ["center"] = (new(0.5f), new(0.5f)),
        ["top"] = (new(0.5f, 1), new(0.5f, 1)),
        ["bottom"] = (new(0.5f, 0), new(0.5f, 0)),
        ["left"] = (new(0, 0.5f), new(0, 0.5f)),
        ["right"] = (new(1, 0.5f), new(1, 0.5f)),
        ["topleft"] = (new(0, 1), new(0, 1)),
        ["topright"] = (Vector2.One, Vector2.One),
        ["bottomleft"] = (Vector2.Zero, Vector2.Zero),
        ["bottomright"] = (new(1, 0), new(1, 0)),
        ["fill"] = (Vector2.Zero, Vector2.One),
        ["topfill"] = (new(0, 1), Vector2.One),
        ["bottomfill"] = (Vector2.Zero, new(1, 0)),
        ["leftfill"] = (Vector2.Zero, new(0, 1)),
        ["rightfill"] = (new(1, 0), Vector2.One),
    };

    /// <summary>
    /// Decides what ExpandUse carries from a "use" to the template's root. Apart from "name", which
    /// Read takes out, each name here needs a case in SetPlace.
    /// </summary>
    public static bool IsPlace(string attribute) =>
        attribute is "name" or "anchor" or "pivot" or "pos" or "size" or "scale" or "rotation" or "margin" or "active";

    public static ObjectNode Read(XElement element)
    {
        var line = element.Annotation<TemplateLine>()?.Number ?? 0;
        var behaviours = new List<BehaviourNode>();
        var children = new List<ObjectNode>();
        foreach (var child in element.Elements())
        {
            // The first letter of the tag decides: upper case is a behaviour's class, anything
            // else an object, whose tag is not kept.
            if (char.IsUpper(child.Name.LocalName[0]))
            {
                // Inner is kept only for child elements or text that is not blank, so null means
                // that the attributes say it all.
                behaviours.Add(new BehaviourNode(
                    child.Name.LocalName,
                    [.. child.Attributes().Select(a => (a.Name.LocalName, a.Value))],
                    child.HasElements || !string.IsNullOrWhiteSpace(child.Value) ? child : null,
                    child.Annotation<TemplateLine>()?.Number ?? line));
            }
            else
            {
                children.Add(Read(child));
            }
        }

        // False sorts before true and the sort is stable: "margin, anchor, pos" becomes "anchor,
        // pos, margin". Whoever applies Place in order thus sets the margin after the anchors it
        // was written with.
        return new ObjectNode(
            element.Attribute("name")?.Value ?? "object",
            [.. element.Attributes().Where(a => a.Name != "name").Select(a => (a.Name.LocalName, a.Value)).OrderBy(a => a.LocalName == "margin")],
            [.. behaviours],
            [.. children],
            line);
    }

    /// <summary>Sets the place of an object from an attribute; throws <see cref="FormatException"/> for what it does not know.</summary>
    public static void SetPlace(SceneObject made, string name, string value)
    {
        switch (name)
        {
            // Names are tried first; a text that is no name falls to the next case and is read as
            // numbers.
            case "anchor" when NamedAnchors.TryGetValue(value, out var anchors):
                (made.AnchorMin, made.AnchorMax) = anchors;
                break;
            case "anchor":
                var numbers = TemplateValue.Numbers(value);
                made.AnchorMin = new Vector2(numbers[0], numbers[1]);
                // "0 0 1 0.5" spans from (0, 0) to (1, 0.5), while "0.5 1" puts both corners on
                // one point.
                made.AnchorMax = numbers.Length == 4 ? new Vector2(numbers[2], numbers[3]) : made.AnchorMin;
                break;
            case "pivot":
                // A pivot is a single point, so only the lower corner of a name counts: "topfill"
                // gives (0, 1), the same as "topleft".
                made.Pivot = NamedAnchors.TryGetValue(value, out var pivot) ? pivot.Min : TemplateValue.Vector(value);
                break;
            case "pos":
                made.AnchoredPosition = TemplateValue.Vector(value);
                break;
            case "size":
                made.SizeDelta = TemplateValue.Vector(value);
                break;
            case "scale":
                made.LocalScale = TemplateValue.Vector(value);
                break;
            case "rotation":
                made.LocalRotation = TemplateValue.Numbers(value)[0];
                break;
            case "margin":
                // The order is left, top, right, bottom. "10 20" gives 10 at the left and right
                // and 20 at the top and bottom.
                var (left, top, right, bottom) = TemplateValue.Numbers(value) switch
                {
                    [var all] => (all, all, all, all),
                    [var sides, var ends] => (sides, ends, sides, ends),
                    [var l, var t, var r, var b] => (l, t, r, b),
                    _ => throw new FormatException("a margin has one, two or four numbers."),
                };
                made.Stretch(left, top, right, bottom);
                break;
            case "active":
                made.SetActive(bool.Parse(value));
                break;
            // Accepted, but it has no effect on the place.
            case "template":
                break;
            default:
                throw new FormatException("an object has no such attribute.");
        }
    }
}
