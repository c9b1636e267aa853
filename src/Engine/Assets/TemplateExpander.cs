/*
 * Copies a template's XML into a finished element tree in which no "use" element and no
 * placeholder is left. Expand walks down the nodes and hands each "use" to ExpandUse, which loads
 * the named template and calls Expand again with the attributes of the "use" as its values. Both
 * share _depth, which counts the templates being expanded inside one another.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Velmora.Engine;

/// <summary>Puts the templates that a template uses in the place of its "use" elements.</summary>
internal sealed partial class TemplateExpander(Assets assets, Action<string> report)
{
    private const int DeepestUse = 16;

    private int _depth;

    public XElement Expand(XElement source, Dictionary<string, string> values)
    {
        if (source.Name.LocalName == "use")
        {
            return ExpandUse(source, values);
        }

        var made = new XElement(source.Name);
        // The copy carries no line information of its own, so the source line travels as an
        // annotation that ObjectNode.Read picks up.
        made.AddAnnotation(source.Annotation<TemplateLine>() ?? new TemplateLine(source));
        foreach (var attribute in source.Attributes())
        {
            made.SetAttributeValue(attribute.Name, Fill(attribute.Value, values));
        }

        foreach (var node in source.Nodes())
        {
            // Adding null adds nothing, so comments are dropped here.
            made.Add(node is XElement child ? Expand(child, values) : node is XText text ? new XText(Fill(text.Value, values)) : null);
        }

        return made;
    }

    private XElement ExpandUse(XElement use, Dictionary<string, string> outer)
    {
        var name = Fill(use.Attribute("template")?.Value ?? "", outer);
        if (assets.Text($"templates/{name}.xml") is not { } xml)
        {
            report($"no template is named \"{name}\".");
            return new XElement("object", new XAttribute("name", name));
        }

        if (_depth >= DeepestUse)
        {
            report($"\"{name}\" uses itself.");
            return new XElement("object", new XAttribute("name", name));
        }

        // A template sees only what its "use" passes on, not the values around it.
        var values = use.Attributes().ToDictionary(a => a.Name.LocalName, a => Fill(a.Value, outer));
        _depth++;
        var made = Expand(XElement.Parse(xml, LoadOptions.SetLineInfo), values);
        _depth--;
        foreach (var (key, value) in values)
        {
            // Place attributes of the "use" win over those of the template's root; others serve
            // only as values.
            if (ObjectNode.IsPlace(key))
            {
                made.SetAttributeValue(key, value);
            }
        }

        // Children written inside the "use" belong to the outer template, so they take its values.
        foreach (var child in use.Elements())
        {
            made.Add(Expand(child, outer));
        }

        return made;
    }

    /// <summary>Puts values in the place of ${name} and ${name|default}.</summary>
    private static string Fill(string text, Dictionary<string, string> values) =>
        text.Contains("${", StringComparison.Ordinal)
            ? Placeholder().Replace(text, m => values.GetValueOrDefault(m.Groups[1].Value, m.Groups[2].Value))
            : text;

    /// <summary>
    /// With no value for size, "${size|10 20}" becomes "10 20" and "${size}" becomes empty.
    /// </summary>
    [GeneratedRegex(@"\$\{(\w+)(?:\|([^}]*))?\}")]
    private static partial Regex Placeholder();
}
