/*
 * Builds up named parts and paints in layers. With copies both tables into a new book and then
 * lets the given root's elements overwrite entries of the same name. Worlds chains these calls:
 * shared files in order of name, then a world's file, then a scene's own root.
 */
using System.Xml.Linq;
using Velmora.Pack.Art;

namespace Velmora.Pack.Parts;

/// <summary>Parts and paints by name, from the most general file to the most special: a later one replaces an earlier one of its name.</summary>
public sealed class PartBook
{
    private readonly Dictionary<string, (XElement Part, string File)> _parts = [];
    private readonly Dictionary<string, string> _paints = [];

    public IReadOnlyDictionary<string, string> Paints => _paints;

    public PartBook With(string file) => With(SvgSource.Load(file), file);

    public PartBook With(XElement root, string file)
    {
        // Worlds derives each world's book from the one shared book, so new entries go into a copy
        // and this book stays unchanged.
        var more = new PartBook();
        foreach (var (name, part) in _parts)
        {
            more._parts[name] = part;
        }

        foreach (var (name, paint) in _paints)
        {
            more._paints[name] = paint;
        }

        foreach (var element in root.Elements())
        {
            // Scene passes a whole picture as root, so its other elements have to be skipped here.
            if (element.Name.LocalName is not ("part" or "paint"))
            {
                continue;
            }

            var name = (string?)element.Attribute("name") ?? throw Composer.Fault(file, element, $"<{element.Name.LocalName}> needs a name");
            if (element.Name.LocalName == "part")
            {
                more._parts[name] = (element, file);
            }
            else
            {
                more._paints[name] = (string?)element.Attribute("is") ?? throw Composer.Fault(file, element, $"the paint \"{name}\" needs is=\"...\"");
            }
        }
        return more;
    }

    public (XElement Part, string File)? Find(string name) => _parts.TryGetValue(name, out var found) ? found : null;
}
